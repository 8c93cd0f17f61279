import { useLayoutEffect, useRef } from 'react'
import { findMentions } from '../mentions'
import styles from './DrawnMentions.module.css'
import type { MentionsController } from './useMentionsController'

interface DrawnMentionsProps {
  controller: MentionsController
  /** The text of the empty field, if that is to have room in any case. */
  hint?: string | undefined
}

/**
 * The text of a field with its mentions in colour. A text area has one colour for all it holds, so its own
 * letters can't be seen; these lie on top of them, letter on letter, and give both their height.
 */
export function DrawnMentions({ controller, hint }: DrawnMentionsProps) {
  const { value, users, searchableUsers } = controller
  const drawn = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const field = drawn.current?.parentElement?.querySelector('textarea')
    const follow = () => {
      if (drawn.current) drawn.current.scrollTop = field?.scrollTop ?? 0
    }
    follow()
    field?.addEventListener('scroll', follow)
    return () => field?.removeEventListener('scroll', follow)
  })
  // `searchableUsers` are only loaded once somebody searches.
  const teammates = searchableUsers.length > 0 ? searchableUsers : users
  const parts = []
  let position = 0
  for (const { userId, start, end } of findMentions(value, users)) {
    const mention = value.text.slice(start, end)
    const isExact = teammates.some(({ id, name }) => id === userId && mention === `@${name}`)
    parts.push(value.text.slice(position, start))
    parts.push(
      <span key={start} className={isExact ? styles.mention : undefined}>
        {mention}
      </span>,
    )
    position = end
  }
  return (
    <div ref={drawn} aria-hidden="true" dir="auto" className={styles.text}>
      {hint && <span className={styles.hint}>{hint}</span>}
      {parts}
      {value.text.slice(position)}
      {/* Without something on it, a last empty line would have no height. */}
      {'\u200b'}
    </div>
  )
}

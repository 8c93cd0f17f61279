import { useEffect, useRef, useState } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import styles from './MentionsUsersSearch.module.css'
import type { MentionsController, SearchableUser } from './useMentionsController'

interface MentionsUsersSearchProps {
  controller: MentionsController
  users: readonly SearchableUser[]
}

/** In pixels, as the styles have it. */
const rowHeight = 36
/** A large team has thousands, of whom three are in sight: so many are drawn above these, and twice as many below. */
const around = 10

/** The people who can be mentioned. The focus stays in the text, whose arrow keys choose among them. */
export function MentionsUsersSearch({ controller, users }: MentionsUsersSearchProps) {
  const { activeIndex, listId, optionId, insertMention } = controller
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // Below the one before it, so that those on both sides are in sight.
    if (list.current && activeIndex >= 0) list.current.scrollTop = (activeIndex - 1) * rowHeight
  }, [activeIndex])
  const [scrolled, setScrolled] = useState(0)
  const start = Math.max(0, Math.min(scrolled, users.length) - around)
  const drawn = users.slice(start, scrolled + 2 * around)
  return (
    <div
      ref={list}
      id={listId}
      role="listbox"
      aria-label="People to mention"
      className={styles.list}
      onScroll={({ currentTarget }) =>
        setScrolled(Math.floor(currentTarget.scrollTop / rowHeight / around) * around)
      }
    >
      <div style={{ height: start * rowHeight }} />
      {drawn.map((user, place) => {
        const index = start + place
        return (
          <button
            key={user.id}
            id={optionId(index)}
            type="button"
            role="option"
            tabIndex={-1}
            aria-selected={index === activeIndex}
            className={styles.user}
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => insertMention(user)}
          >
            <span className={styles.picture}>
              <ProfilePicture
                name={user.name}
                imageUrl={user.image}
                radius={12}
                showCoachBanner={user.isCoach}
              />
            </span>
            <span className={styles.name}>{user.name}</span>
          </button>
        )
      })}
      <div style={{ height: (users.length - start - drawn.length) * rowHeight }} />
    </div>
  )
}

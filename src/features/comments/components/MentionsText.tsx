import { Fragment, type ReactNode } from 'react'
import { TextLink } from '../../../design/text/TextLink'
import { showToast } from '../../../design/toasts/toast'
import { type NameOf, splitMentionsAndLinks } from '../mentions'
import styles from './MentionsText.module.css'

interface MentionsTextProps {
  /** As it is stored, with the ids of who is mentioned. */
  text: string
  mentions: readonly number[]
  nameOf: NameOf
  /** Opens somebody's profile. Without it, mentions are plain text. */
  onMentionTap?: ((userId: number) => void) | undefined
  /** Whether somebody is on the selected team; only teammates' profiles open. */
  isTeammate?: ((userId: number) => boolean) | undefined
}

/** What somebody wrote, with its links and with who is mentioned. */
export function MentionsText({ text, mentions, nameOf, onMentionTap, isTeammate }: MentionsTextProps) {
  return (
    <span className={styles.text}>
      {splitMentionsAndLinks(text, mentions, nameOf).map((part, index) => {
        const { text, href, userId } = part
        let drawn: ReactNode = text
        if (href) drawn = <TextLink text={text} href={href} />
        if (userId !== undefined && onMentionTap) {
          const opens = isTeammate?.(userId) ?? true
          drawn = (
            <button
              type="button"
              className={opens ? styles.teammate : styles.mention}
              onClick={() => (opens ? onMentionTap(userId) : showToast('This user is not on your team'))}
            >
              {text}
            </button>
          )
        }
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text never change places
        return <Fragment key={index}>{drawn}</Fragment>
      })}
    </span>
  )
}

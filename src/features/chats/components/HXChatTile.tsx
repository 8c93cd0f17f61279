import { PlainButton } from '../../../design/buttons/PlainButton'
import { RosterFilledIcon } from '../../../design/icons'
import { formatDate } from '../../../lib/dateTexts'
import { useNow } from '../../../lib/useNow'
import type { User } from '../../users/user'
import type { Chat } from '../chat'
import { HXChatIcon } from './HXChatIcon'
import styles from './HXChatTile.module.css'

interface HXChatTileProps {
  chat: Chat
  title: string
  /** The last message, or what wasn't sent. */
  preview: string
  /** Whether that wasn't sent. */
  hasFailed: boolean
  /** When that was. */
  time: number
  /** The chat's members, once all are loaded. */
  users: readonly User[]
  currentUserId: number
  onTap: () => void
}

/** A chat in a list. */
export function HXChatTile(props: HXChatTileProps) {
  const { chat, title, preview, hasFailed, time, users, currentUserId, onTap } = props
  const unread = chat.unreadNotificationsCount
  const shownCount = unread > 99 ? '99+' : unread
  return (
    <PlainButton className={`${styles.tile} ${unread > 0 ? styles.unread : ''}`} onClick={onTap}>
      <span className={styles.icon}>
        <HXChatIcon
          type={chat.type}
          users={users}
          currentUserId={currentUserId}
          image={chat.image}
          size={48}
        />
        {chat.type === 'group' && <RosterFilledIcon className={styles.teamBadge} />}
      </span>
      <span className={styles.lines}>
        <span className={styles.line}>
          <span className={styles.title}>{title}</span>
          <span className={styles.time}>
            {useNow((now) => formatDate(time, now, { timeForToday: true }))}
          </span>
        </span>
        <span className={styles.line}>
          {hasFailed && <span className={styles.failed}>Not sent</span>}
          <span className={styles.preview}>{preview}</span>
          <span className={styles.count}>
            {unread > 0 && (
              <span role="img" className={styles.badge} aria-label={`${shownCount} unread`}>
                {shownCount}
              </span>
            )}
          </span>
        </span>
      </span>
    </PlainButton>
  )
}

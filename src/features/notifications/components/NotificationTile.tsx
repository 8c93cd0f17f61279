import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { CheckIcon } from '../../../design/icons'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useNow } from '../../../lib/useNow'
import { isCoach, type User } from '../../users/user'
import type { Workout } from '../../workouts/workout'
import type { Notification } from '../notification'
import { shortTimeAgo, textOf } from '../notificationText'
import styles from './NotificationTile.module.css'

interface NotificationTileProps {
  notification: Notification
  sender: User | undefined
  /** The one that it shares, once it is loaded. */
  workout: Workout | undefined
  /** Whether the content that it names is on its way. */
  isOpening: boolean
  onTap: (notification: Notification) => void
  onRead: (notification: Notification) => void
}

/** One notification. An unread one slides aside and can be marked as read. */
export function NotificationTile(props: NotificationTileProps) {
  const { notification, sender, workout, isOpening, onTap, onRead } = props
  const { read, imageUrl, groupId, createdAt } = notification
  const text = textOf(notification, sender, workout)
  const age = useNow((now) => shortTimeAgo(createdAt, now))
  return (
    <div className={styles.slider}>
      <PlainButton className={read ? styles.tile : styles.unreadTile} onClick={() => onTap(notification)}>
        <span className={styles.sender}>
          <ProfilePicture
            name={text.name}
            imageUrl={text.imageUrl}
            radius={24}
            showCoachBanner={sender && isCoach(sender, groupId)}
          />
        </span>
        <span className={styles.text}>
          <b>{text.name}</b> {text.body} <span className={styles.time}>{age}</span>
        </span>
        {imageUrl && <img className={styles.picture} src={imageUrl} alt="" loading="lazy" />}
        {!read && <span className={styles.dot} role="img" aria-label="Unread" />}
        {isOpening && (
          <span className={styles.opening}>
            <HXLoadingIndicator size={24} />
          </span>
        )}
      </PlainButton>
      {!read && (
        <PlainButton
          className={styles.action}
          onClick={() => onRead(notification)}
          onBlur={({ currentTarget }) => currentTarget.parentElement?.scrollTo({ left: 0 })}
        >
          <CheckIcon />
          Mark as read
        </PlainButton>
      )}
    </div>
  )
}

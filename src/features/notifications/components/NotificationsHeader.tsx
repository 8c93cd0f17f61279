import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { ReadNotifications } from '../notificationsOperations'
import { selectUnreadNotifications } from '../notificationsSelectors'
import styles from './NotificationsHeader.module.css'

/** Says how many notifications are unread, if any are. */
export function NotificationsHeader() {
  const count = useAppSelector(selectUnreadNotifications)
  const isReading = useAppSelector(({ pendingActions }) =>
    Object.keys(pendingActions).some((key) => key.startsWith(ReadNotifications.typePrefix)),
  )
  if (count < 1) return null
  return (
    <p className={styles.box}>
      {counted(count, 'Unread Notification', 'Unread Notifications')}
      {isReading && <HXLoadingIndicator size={16} />}
    </p>
  )
}

import type { CSSProperties } from 'react'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { BellIcon } from '../../../design/icons'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { GetUnreadNotificationCount } from '../notificationsOperations'
import { NotificationsRoute } from '../notificationsRoutes'
import { selectUnreadNotifications } from '../notificationsSelectors'
import styles from './NotificationsCounter.module.css'

/** The bell in the first tab's header, with what is unread in the selected team besides messages and posts. */
export function NotificationsCounter() {
  const navigate = useNavigation()
  useLoaded(GetUnreadNotificationCount)
  const count = useAppSelector(selectUnreadNotifications)
  const digits = { '--digits': String(count).length } as CSSProperties
  return (
    <PlainButton
      className={styles.button}
      aria-label={count > 0 ? `Notifications, ${count} unread` : 'Notifications'}
      onClick={() => void navigate.push(NotificationsRoute)}
    >
      <BellIcon className={styles.bell} />
      {count > 0 && (
        <span className={styles.count} style={digits}>
          {count}
        </span>
      )}
    </PlainButton>
  )
}

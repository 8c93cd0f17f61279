import styles from './NotificationBadge.module.css'

interface NotificationBadgeProps {
  count: number
  /** Where it stands at an edge. */
  squareLeftCorners?: boolean
}

/** A red count of what is unread. */
export const NotificationBadge = ({ count, squareLeftCorners }: NotificationBadgeProps) => (
  <span
    className={squareLeftCorners ? styles.square : styles.badge}
    role="img"
    aria-label={`${count} unread`}
  >
    {count < 99 ? count : '99+'}
  </span>
)

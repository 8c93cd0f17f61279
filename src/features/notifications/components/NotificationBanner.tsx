import Slide from '@mui/material/Slide'
import { useEffect } from 'react'
import { type Presented, present } from '../../../design/present'
import styles from './NotificationBanner.module.css'

interface Banner {
  readonly title: string
  readonly body?: string | undefined
  readonly onTap: () => void
}

const shownFor = 5000

/** Closes the banner that is there: a new one takes its place. */
let closeLast: (() => void) | undefined

function NotificationBanner({ title, body, onTap, open, onClose, onGone }: Banner & Presented<never>) {
  useEffect(() => {
    closeLast?.()
    closeLast = onClose
    const timer = setTimeout(onClose, shownFor)
    return () => {
      clearTimeout(timer)
      if (closeLast === onClose) closeLast = undefined
    }
  }, [onClose])
  return (
    <div className={styles.place} role="status">
      <Slide in={open} direction="down" appear onExited={onGone}>
        <button
          type="button"
          className={styles.banner}
          onClick={() => {
            onClose()
            onTap()
          }}
        >
          <span className={styles.title}>{title}</span>
          {body && <span className={styles.body}>{body}</span>}
        </button>
      </Slide>
    </div>
  )
}

/** Shows at the top of the screen what was just pushed; a tap opens it. */
export function showNotificationBanner(banner: Banner): void {
  void present<never>((view) => <NotificationBanner {...banner} {...view} />)
}

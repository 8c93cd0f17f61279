import { useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import { createPortal } from 'react-dom'
import { counted } from '../../lib/texts'
import text from '../theme/text.module.css'
import { PointsToast } from './PointsToast'
import styles from './Toasts.module.css'
import { type ShownToast, shownToasts, type Toast, watchToasts } from './toast'

function draw(toast: Toast) {
  switch (toast.kind) {
    case 'text':
      return <p className={styles.text}>{toast.text}</p>
    case 'pill':
      return (
        <p className={styles.pill} style={{ backgroundColor: toast.color }}>
          <toast.icon />
          {toast.text}
        </p>
      )
    case 'points':
      return <PointsToast count={toast.count} />
  }
}

const spoken = (shown: readonly ShownToast[]) =>
  shown.map(({ id, toast }) => (
    <p key={id}>
      {toast.kind === 'points' ? `Workout saved! +${counted(toast.count, 'pt', 'pts')}!` : toast.text}
    </p>
  ))

/** Draws the toasts of the whole app and reads them out; stands once, in `DesignRoot`. */
export function Toasts() {
  const shown = useSyncExternalStore(watchToasts, shownToasts)
  const speaker = useRef<HTMLDivElement>(null)

  // An open dialog hides the rest of the page from screen readers. Toasts lie over it and are to be heard.
  useLayoutEffect(() => {
    if (shown.length > 0) speaker.current?.removeAttribute('aria-hidden')
  }, [shown])

  return createPortal(
    <>
      <div ref={speaker} role="status" className={text.spokenOnly}>
        {spoken(shown)}
      </div>
      <div aria-hidden="true">
        {shown.map(({ id, toast, leaving }) => (
          <div key={id} className={leaving ? styles.leaving : styles.toast}>
            {draw(toast)}
          </div>
        ))}
      </div>
    </>,
    document.body,
  )
}

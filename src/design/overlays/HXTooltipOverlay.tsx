import Fade from '@mui/material/Fade'
import Portal from '@mui/material/Portal'
import { type RefObject, useEffect, useEffectEvent, useId, useLayoutEffect, useState } from 'react'
import { usePageContainer } from '../../navigation'
import { CloseIcon } from '../icons'
import styles from './HXTooltipOverlay.module.css'

/** The corner at which the tooltip points out of itself. */
export type HXTooltipAlignment = 'topLeft' | 'bottomRight'

interface HXTooltipOverlayProps {
  /** The button that it points at. */
  anchor: RefObject<HTMLElement | null>
  title: string
  text: string
  alignment: HXTooltipAlignment
  /** Turned off, it fades and then calls `onHide`. */
  open?: boolean
  /** The reader has closed it, and it has faded or was taken away before that. */
  onClose: () => void
  onHide?: () => void
}

/** In pixels; the tail stands 26 before the end. Counted from the page, which may still be sliding in. */
const places = {
  topLeft: ({ top, left }: DOMRect, page: DOMRect) => ({
    top: top + 54,
    left: Math.max(9, left - page.left),
  }),
  bottomRight: ({ top, left, width }: DOMRect, page: DOMRect) => ({
    top: top - 118,
    right: Math.max(22, page.right - left - width / 2 - 26),
  }),
}

/** Introduces a feature beside the button that opens it. The page below stays usable. */
export function HXTooltipOverlay(props: HXTooltipOverlayProps) {
  const { title, text, alignment, anchor, open = true, onClose, onHide } = props
  const [state, setState] = useState<'open' | 'closing' | 'closed'>('open')
  const tell = useEffectEvent(onClose)
  useEffect(() => (state === 'closing' ? () => tell() : undefined), [state])
  const [position, setPosition] = useState<{ readonly top: number }>()
  const container = usePageContainer()
  useLayoutEffect(() => {
    const settle = () => {
      if (!anchor.current) return
      const page = container() ?? document.documentElement
      setPosition(places[alignment](anchor.current.getBoundingClientRect(), page.getBoundingClientRect()))
    }
    settle()
    window.addEventListener('resize', settle)
    return () => window.removeEventListener('resize', settle)
  }, [anchor, alignment, container])
  const titleId = useId()
  return (
    // In the page, as its sheets are, which then lie above.
    <Portal container={container}>
      <Fade
        in={open && state === 'open' && position !== undefined}
        timeout={300}
        onExited={state === 'open' ? onHide : () => setState('closed')}
        appear
        unmountOnExit
      >
        <section
          className={`${styles.tooltip} ${styles[alignment]}`}
          style={position}
          aria-labelledby={titleId}
        >
          <h2 id={titleId} className={styles.title}>
            {title}
          </h2>
          <p>{text}</p>
          <button
            type="button"
            className={styles.close}
            onClick={() => setState('closing')}
            aria-label="Close"
          >
            <CloseIcon fontSize="small" />
          </button>
        </section>
      </Fade>
    </Portal>
  )
}

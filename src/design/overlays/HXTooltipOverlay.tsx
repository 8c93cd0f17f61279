import Fade from '@mui/material/Fade'
import Portal from '@mui/material/Portal'
import { useId, useState } from 'react'
import { usePageContainer } from '../../navigation'
import { CloseIcon } from '../icons'
import styles from './HXTooltipOverlay.module.css'

/** The corner at which the tooltip points out of itself. */
export type HXTooltipAlignment = 'topLeft' | 'bottomRight'

interface HXTooltipOverlayProps {
  title: string
  text: string
  alignment: HXTooltipAlignment
  /** Turned off, it fades and then calls `onHide`. */
  open?: boolean
  /** The reader has closed it, and it has faded. */
  onClose: () => void
  onHide?: () => void
  /** In the window, in pixels. */
  top: number
  left?: number
  right?: number
}

/** Introduces a feature beside the button that opens it. The page below stays usable. */
export function HXTooltipOverlay(props: HXTooltipOverlayProps) {
  const { title, text, alignment, open = true, onClose, onHide, ...position } = props
  const [closed, setClosed] = useState(false)
  const titleId = useId()
  return (
    // In the page, as its sheets are, which then lie above.
    <Portal container={usePageContainer()}>
      <Fade in={open && !closed} timeout={300} onExited={closed ? onClose : onHide} appear unmountOnExit>
        <section
          className={`${styles.tooltip} ${styles[alignment]}`}
          style={position}
          aria-labelledby={titleId}
        >
          <h2 id={titleId} className={styles.title}>
            {title}
          </h2>
          <p>{text}</p>
          <button type="button" className={styles.close} onClick={() => setClosed(true)} aria-label="Close">
            <CloseIcon fontSize="small" />
          </button>
        </section>
      </Fade>
    </Portal>
  )
}

import { useRef, useState } from 'react'
import { IconButton } from '../buttons/IconButton'
import { InfoIcon } from '../icons'
import { showToolTipBottomSheet } from '../sheets/ToolTipBottomSheet'
import { useWindowSize } from '../windowSize'
import { AnchoredLayer } from './AnchoredLayer'
import { HXExplanationOverlay } from './HXExplanationOverlay'
import styles from './HXOverlayButton.module.css'
import { below } from './placement'

interface HXOverlayButtonProps {
  title: string
  /** Markdown of ours. */
  text: string
  /** The bubble reaches from the button to the right, for buttons near the left edge. */
  alignLeft?: boolean
  iconSize?: number
}

const centred = below(8, (anchor, { width }) => (anchor.left + anchor.right - width) / 2)
const toTheRight = below(8, ({ left, right }) => (left + right) / 2 - 48)

/** The small "i" that explains what it stands beside: in a bubble on wide windows, in a sheet on others. */
export function HXOverlayButton({ title, text, alignLeft, iconSize = 24 }: HXOverlayButtonProps) {
  const button = useRef<HTMLButtonElement>(null)
  const [open, setOpen] = useState(false)
  const { isBiggerThanExpanded } = useWindowSize()
  return (
    <>
      <IconButton
        ref={button}
        className={styles.button}
        style={{ fontSize: iconSize }}
        aria-label={`About: ${title}`}
        aria-haspopup="dialog"
        onClick={() => (isBiggerThanExpanded ? setOpen(true) : showToolTipBottomSheet(title, text))}
      >
        <InfoIcon fontSize="inherit" />
      </IconButton>
      <AnchoredLayer
        open={open}
        onClose={() => setOpen(false)}
        anchor={button}
        label={title}
        place={alignLeft ? toTheRight : centred}
      >
        <HXExplanationOverlay text={text} />
      </AnchoredLayer>
    </>
  )
}

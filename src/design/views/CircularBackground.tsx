import styles from './CircularBackground.module.css'

interface CircularBackgroundProps {
  open: boolean
  /** How far above the lower edge the disc starts, in pixels. */
  lift?: number
}

/** As far as the corners of any window are. */
const radius = 'max(100vh + 24px, hypot(50vw, 100vh))'

/** A disc that grows from below until it fills its box; what stands before it follows in the page. */
export function CircularBackground({ open, lift }: CircularBackgroundProps) {
  const centre = `50% calc(100% - ${lift === undefined ? 0 : lift + 28}px)`
  return <div className={styles.disc} style={{ clipPath: `circle(${open ? radius : 0} at ${centre})` }} />
}

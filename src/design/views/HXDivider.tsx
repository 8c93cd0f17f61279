import styles from './HXDivider.module.css'

interface HXDividerProps {
  /** Empty space at the start and at the end, in pixels. */
  indent?: number
  endIndent?: number
}

/** A hairline between two things. */
export function HXDivider({ indent = 0, endIndent = 0 }: HXDividerProps) {
  return <hr className={styles.divider} style={{ marginInline: `${indent}px ${endIndent}px` }} />
}

import styles from './HXLoadingIndicator.module.css'

export interface HXLoadingIndicatorProps {
  /** A colour of the theme; the main one where none is given. */
  color?: string
  /** Side of its box in pixels. */
  size?: number
  /** What is loading, for screen readers. */
  label?: string
}

/** The turning circle shown while something loads. */
export function HXLoadingIndicator({ color, size = 36, label = 'Loading' }: HXLoadingIndicatorProps) {
  return (
    <svg
      className={styles.indicator}
      // In pixels, so that the line is as thick at every size.
      viewBox={`0 0 ${size} ${size}`}
      width={size}
      height={size}
      role="progressbar"
      aria-label={label}
      style={{ color }}
    >
      <circle cx={size / 2} cy={size / 2} r={size / 2 - 2} pathLength="100" />
    </svg>
  )
}

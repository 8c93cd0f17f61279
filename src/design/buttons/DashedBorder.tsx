import styles from './DashedBorder.module.css'

/** A dashed outline along the edges of the nearest positioned box; `dash` is the length of dashes and gaps. */
export function DashedBorder({ dash }: { dash: number }) {
  return (
    <svg className={styles.border} aria-hidden="true">
      <rect strokeDasharray={dash} rx="8" />
    </svg>
  )
}

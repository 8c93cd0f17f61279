import type { ReactNode } from 'react'
import styles from './HXBadge.module.css'

/** A small pill with a word or two; colours where green doesn't fit. */
export function HXBadge({
  children,
  textColor,
  color,
}: {
  children: ReactNode
  textColor?: string
  color?: string
}) {
  return (
    <span className={styles.badge} style={{ color: textColor, backgroundColor: color }}>
      {children}
    </span>
  )
}

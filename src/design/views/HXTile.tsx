import type { ReactNode } from 'react'
import styles from './HXTile.module.css'

/** Lifts what it holds off the page, when `elevated`. */
export function HXTile({ children, elevated }: { children: ReactNode; elevated: boolean }) {
  return <div className={elevated ? styles.elevated : undefined}>{children}</div>
}

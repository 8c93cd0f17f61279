import type { ReactNode } from 'react'
import { useWindowSize } from '../windowSize'
import styles from './SectionBox.module.css'

interface SectionBoxProps {
  header: ReactNode
  children: ReactNode
  /** The content reaches the edges. */
  flush?: boolean | undefined
  noShadow?: boolean | undefined
  /** Around the content, as CSS writes a padding. */
  inset?: string | undefined
  className?: string | undefined
}

/** A part of a dashboard or details page: a card on wide windows, a plain strip on others. */
export function SectionBox({ header, children, flush, noShadow, inset, className }: SectionBoxProps) {
  const isCard = useWindowSize().isBiggerThanMedium
  const padding = inset ?? (isCard ? '16px' : '16px 12px')
  const look = `${styles.box} ${isCard ? styles.card : ''} ${isCard && !noShadow ? styles.raised : ''}`
  return (
    <section className={`${look} ${className ?? ''}`} style={{ padding: flush ? 0 : padding }}>
      <div style={{ padding: flush ? padding : 0, paddingBottom: 0 }}>{header}</div>
      {children}
    </section>
  )
}

import type { CSSProperties, ReactNode } from 'react'
import styles from './HalvexCard.module.css'

interface HalvexCardProps {
  title?: string
  children: ReactNode
  horizontalMargin?: number
  topMargin?: number
  bottomMargin?: number
  /** With a line above and below. */
  isBordered?: boolean
}

/** A white section of a page, with a title where it has one. */
export function HalvexCard(props: HalvexCardProps) {
  const { title, children, horizontalMargin = 0, topMargin = 0, bottomMargin = 0, isBordered } = props
  const style: CSSProperties = { margin: `${topMargin}px ${horizontalMargin}px ${bottomMargin}px` }
  return (
    <section>
      {title && <h2 className={styles.title}>{title}</h2>}
      <div className={isBordered ? styles.borderedCard : styles.card} style={style}>
        {children}
      </div>
    </section>
  )
}

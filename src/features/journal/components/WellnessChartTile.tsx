import type { ReactNode } from 'react'
import styles from './WellnessChartTile.module.css'

interface WellnessChartTileProps {
  title: string
  subtitle: string
  children: ReactNode
}

/** A chart with its heading; a card on wider windows. */
export const WellnessChartTile = ({ title, subtitle, children }: WellnessChartTileProps) => (
  <section className={styles.tile}>
    <header>
      <h2 className={styles.title}>{title}</h2>
      <p className={styles.subtitle}>{subtitle}</p>
    </header>
    {children}
  </section>
)

import type { ReactNode } from 'react'
import styles from './SummaryStatsBar.module.css'

/** Totals beside each other. */
export const SummaryStatsBar = ({ stats }: { stats: Readonly<Record<string, ReactNode>> }) => (
  <dl className={styles.bar}>
    {Object.entries(stats).map(([title, value]) => (
      <div key={title}>
        <dt>{title}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
)

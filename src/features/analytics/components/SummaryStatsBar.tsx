import type { ReactNode } from 'react'
import styles from './SummaryStatsBar.module.css'

/** Totals beside each other. */
export const SummaryStatsBar = ({ stats }: { stats: Readonly<Record<string, ReactNode>> }) => (
  <dl className={styles.bar}>
    {Object.entries(stats).map(([title, value]) => (
      <div key={title}>
        <dt className={styles.title}>{title}</dt>
        <dd className={styles.value}>{value}</dd>
      </div>
    ))}
  </dl>
)

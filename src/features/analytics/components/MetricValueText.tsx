import type { CSSProperties } from 'react'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { metricText, type SummaryMetric } from '../metrics'
import styles from './MetricValueText.module.css'

/** A total with its unit. */
export function MetricValueText({ metric, total }: { metric: SummaryMetric; total: number }) {
  const sport = useAppSelector(selectGroupSport)
  return <FittedValue {...metricText(metric, total, sport)} />
}

/** A value that shrinks to the width of its container, where that has one of its own. */
export const FittedValue = ({ value, unit = '' }: { value: string; unit?: string }) => (
  <span className={styles.text} style={{ '--length': value.length + 0.7 * unit.length + 1 } as CSSProperties}>
    {value}
    {unit && <span className={styles.unit}> {unit}</span>}
  </span>
)

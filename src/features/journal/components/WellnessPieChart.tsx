import { PieChart } from '@mui/x-charts/PieChart'
import { useMemo } from 'react'
import text from '../../../design/theme/text.module.css'
import { chartTooltip } from '../../../design/views/TrendChart'
import { useWindowSize } from '../../../design/windowSize'
import { titleize } from '../../../lib/texts'
import type { TimeSeriesRange } from '../../timeSeries/timeSeries'
import type { JournalQuestion } from '../journal'
import { sharesOf } from '../trends'
import { useCheckIns } from '../useCheckIns'
import { NoCheckIns } from './NoCheckIns'
import styles from './WellnessPieChart.module.css'

interface WellnessPieChartProps {
  question: JournalQuestion
  palette: 'mood' | 'sleep'
  timeRange: TimeSeriesRange
  userId: number | undefined
}

/** How often each choice of a question was picked. */
export function WellnessPieChart({ question, palette, timeRange, userId }: WellnessPieChartProps) {
  const radius = useWindowSize().isBiggerThanMedium ? 48 : 60
  const { responses, isLoading } = useCheckIns({ range: timeRange, userId })
  const shares = useMemo(() => sharesOf(responses, question, palette), [responses, question, palette])
  const series = useMemo(
    () => [
      {
        data: shares.map(({ title, count, color }) => ({
          id: title,
          value: count,
          label: `“${titleize(title)}”`,
          color,
        })),
        outerRadius: radius,
        paddingAngle: shares.length > 1 ? 3 : 0,
        valueFormatter: ({ value }: { value: number }) => `Count: ${value}`,
      },
    ],
    [shares, radius],
  )
  if (shares.length === 0)
    return (
      <div className={styles.notice}>
        <NoCheckIns isLoading={isLoading} userId={userId} />
      </div>
    )
  return (
    <div className={styles.chart} aria-busy={isLoading}>
      <PieChart
        className={styles.pie}
        series={series}
        width={2 * radius + 16}
        height={2 * radius + 16}
        margin={0}
        hideLegend
        aria-hidden="true"
        slotProps={{ tooltip: { classes: { paper: chartTooltip } } }}
      />
      <ul className={styles.legend}>
        {shares.map(({ title, count, color }) => (
          <li key={title}>
            <span className={styles.dot} style={{ background: color }} />
            {titleize(title)}
            <span className={text.spokenOnly}>: {count}</span>
          </li>
        ))}
      </ul>
    </div>
  )
}

import { ChartsTooltipContainer, useAxesTooltip } from '@mui/x-charts/ChartsTooltip'
import { LineChart } from '@mui/x-charts/LineChart'
import { format } from 'date-fns'
import { useEffect, useState } from 'react'
import { HXColors, HXTextStyles } from '../../../design/theme/tokens'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { addDays } from '../../../lib/dates'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { ProfileEmptyState } from '../../profile/components/ProfileEmptyState'
import { countsByWeek, type EngagementSummary, engagementRange, topOf, weeksOf } from '../engagement'
import { ListEngagements } from '../engagementsOperations'
import { selectEngagements } from '../engagementsSelectors'
import styles from './UserEngagementsChart.module.css'

const nothing: readonly EngagementSummary[] = []

/** How much somebody took part in each of the last twelve weeks. */
export default function UserEngagementsChart({ userId }: { userId: number }) {
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup ?? 0)
  const [timeRange] = useState(engagementRange)
  const list = { groupId, userId, timeRange }
  const summaries = useAppSelector((state) => selectEngagements(state, list))
  const failure = useFailure(ListEngagements.pendingId(list))
  const load = () => void dispatch(ListEngagements(list))
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for everybody that it shows
  useEffect(load, [groupId, userId])
  if (!summaries && failure)
    return (
      <div className={styles.failed}>
        <HXFailedState message={failure.message} onRetry={load} />
      </div>
    )
  const shown = summaries ?? nothing
  return (
    <div className={styles.chart}>
      <EngagementLine weeks={weeksOf(timeRange)} counts={countsByWeek(timeRange, shown)} top={topOf(shown)} />
      {shown.length === 0 && (
        <div className={styles.over}>
          {summaries ? (
            <ProfileEmptyState userId={userId} component="engagement" className={styles.empty} />
          ) : (
            <HXLoadingIndicator />
          )}
        </div>
      )}
    </div>
  )
}

interface EngagementLineProps {
  weeks: readonly number[]
  counts: readonly (number | null)[]
  top: number
}

const monthDay = (time: number) => format(time, 'M/d')

function EngagementLine({ weeks, counts, top }: EngagementLineProps) {
  const isWide = useWindowSize().isBiggerThanMedium
  const last = weeks.length - 1
  const steps = Array.from({ length: 6 }, (_, step) => (step * top) / 5)
  return (
    <LineChart
      height={isWide ? 314 : 174}
      hideLegend
      margin={{ top: 8, right: 20, bottom: 0, left: 0 }}
      grid={{ horizontal: true }}
      xAxis={[
        {
          data: weeks.map((_, week) => week),
          min: -0.02 * last,
          max: 1.02 * last,
          height: 32,
          tickInterval: weeks.flatMap((_, week) => (week % 4 === 0 || week === last ? week : [])),
          tickLabelInterval: () => true,
          tickLabelStyle: HXTextStyles.labelSmall,
          valueFormatter: (week: number, { location }: { readonly location: string }) => {
            const day = weeks[week] ?? 0
            return location === 'tick' ? monthDay(day) : `${monthDay(day)} - ${monthDay(addDays(day, 6))}`
          },
          disableTicks: true,
        },
      ]}
      yAxis={[
        {
          min: 0,
          max: top,
          width: 48,
          label: '# of Engagements',
          labelStyle: { ...HXTextStyles.labelMedium, fontWeight: 600 },
          tickInterval: steps,
          tickLabelStyle: HXTextStyles.labelSmall,
          valueFormatter: (value: number) => String(Math.trunc(value)),
          disableLine: true,
          disableTicks: true,
        },
      ]}
      series={[
        {
          data: counts,
          area: true,
          connectNulls: true,
          showMark: true,
          color: HXColors.primary,
          shape: 'circle',
        },
      ]}
      slots={{ tooltip: WeekTooltip }}
      className={styles.line}
    />
  )
}

const WeekTooltip = () => (
  <ChartsTooltipContainer trigger="axis">
    <Week />
  </ChartsTooltipContainer>
)

function Week() {
  const [week] = useAxesTooltip() ?? []
  const count = week?.seriesItems[0]?.formattedValue
  if (!count) return null
  return (
    <p className={styles.tooltip}>
      <b>Date: </b>
      {week?.axisFormattedValue}
      <br />
      <b>Engagements: </b>
      {count}
    </p>
  )
}

import { useMemo } from 'react'
import { HXColors } from '../../../design/theme/tokens'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { TrendChart } from '../../../design/views/TrendChart'
import { useWindowSize } from '../../../design/windowSize'
import { addDays } from '../../../lib/dates'
import { compactMonthDay } from '../../../lib/dateTexts'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { selectGroupId } from '../../groups/groupsSelectors'
import { ProfileEmptyState } from '../../users/components/ProfileEmptyState'
import { countsByWeek, type EngagementSummary, engagementRange, topOf, weeksOf } from '../engagement'
import { ListEngagements } from '../engagementsOperations'
import { selectEngagements } from '../engagementsSelectors'
import styles from './UserEngagementsChart.module.css'

const nothing: readonly EngagementSummary[] = []

/** How much somebody took part in each of the last twelve weeks. */
export default function UserEngagementsChart({ userId }: { userId: number }) {
  const groupId = useAppSelector(selectGroupId)
  const isWide = useWindowSize().isBiggerThanMedium
  const today = useToday()
  const timeRange = useMemo(() => engagementRange(today), [today])
  const list = { groupId, userId, timeRange }
  const summaries = useAppSelector((state) => selectEngagements(state, list))
  const { failure, reload } = useLoaded(ListEngagements, list)
  if (!summaries && failure)
    return (
      <div className={styles.failed}>
        <HXFailedState message={failure.message} onRetry={reload} />
      </div>
    )
  const shown = summaries ?? nothing
  const top = topOf(shown)
  const weeks = weeksOf(timeRange)
  const firstDay = (week: number) => weeks[week] ?? 0
  return (
    <TrendChart
      lines={[
        {
          id: 'engagements',
          name: 'Engagements',
          color: HXColors.primary,
          trend: countsByWeek(timeRange, shown),
        },
      ]}
      height={isWide ? 314 : 174}
      scale={{ min: 0, max: top, step: top / 5 }}
      leftAxisName="# of Engagements"
      formatStep={(value) => String(Math.trunc(value))}
      labelOf={(week) => (week % 4 === 0 || week === weeks.length - 1 ? compactMonthDay(firstDay(week)) : '')}
      dateOf={(week) => `${compactMonthDay(firstDay(week))} - ${compactMonthDay(addDays(firstDay(week), 6))}`}
      formatValue={String}
      showMarks
      hasArea
      margin={0.02}
      notice={
        !summaries ? (
          <HXLoadingIndicator />
        ) : (
          shown.length === 0 && (
            <ProfileEmptyState userId={userId} component="engagement" className={styles.empty} />
          )
        )
      }
    />
  )
}

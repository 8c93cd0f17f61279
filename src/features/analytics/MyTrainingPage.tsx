import Skeleton from '@mui/material/Skeleton'
import { type ReactNode, useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { refresh, useLoaded } from '../../store/useLoaded'
import { WorkoutRoute } from '../feed/feedRoutes'
import { summariesKey } from '../summaries/summaries'
import { usePeople } from '../users/usePeople'
import { selectUser } from '../users/usersSelectors'
import type { ActivitiesList } from '../workouts/workoutLists'
import { GetWorkoutActivities } from '../workouts/workoutsOperations'
import { selectActivities } from '../workouts/workoutsSelectors'
import type { MyTrainingRoute } from './analyticsRoutes'
import { EmptyState } from './components/EmptyState'
import { MyTrainingBarChart } from './components/MyTrainingBarChart'
import { PeriodHeader } from './components/PeriodHeader'
import { WorkoutActivityTile } from './components/WorkoutActivityTile'
import type { SummaryMetric } from './metrics'
import styles from './TrainingPages.module.css'
import { usePeriod } from './usePeriod'
import { type TrainingPeriod, useTraining } from './useTraining'

/** What somebody trained in a period: as a chart, and workout by workout. */
export default function MyTrainingPage(args: ArgsOf<typeof MyTrainingRoute>) {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const ownId = useAppSelector(({ auth }) => auth.userId) ?? 0
  const uid = args.uid ?? ownId
  const firstName = usePeople([uid])[0]?.firstName
  const title = uid === ownId ? 'My Training' : firstName ? `${firstName}'s Training` : 'Training'
  usePageTitle(title)
  const shown = usePeriod('last30Days')
  const period = { ...shown.period, uid }
  const { totals } = useTraining(period)
  const [scroller, setScroller] = useState<HTMLElement | null>(null)

  return (
    <Page width="840px">
      <HXAppBar title={title} centered onBack={navigate.back} />
      <PullToRefresh label={title} onRefresh={() => dispatch(refresh())}>
        <div
          ref={(element) => void (element && setScroller(element.parentElement))}
          className={styles.content}
        >
          <PeriodHeader shown={shown} totals={totals} />
          <div className={styles.chart}>
            <MyTrainingBarChart period={period} metric={shown.metric} />
          </div>
          <h2 className={styles.heading}>Workouts</h2>
          {scroller && (
            <Workouts
              key={summariesKey(period)}
              period={period}
              metric={shown.metric}
              scroller={scroller}
              noWorkouts={<NoWorkouts uid={args.uid} />}
            />
          )}
        </div>
      </PullToRefresh>
    </Page>
  )
}

const activitiesOf = ({ uid, range, campaignId }: TrainingPeriod): ActivitiesList => ({
  uid,
  range,
  ...(campaignId !== undefined && { campaignId }),
})

interface WorkoutsProps {
  period: TrainingPeriod
  metric: SummaryMetric
  scroller: HTMLElement
  noWorkouts: ReactNode
}

/** The workouts of the period, the newest first; more come as they are scrolled. */
function Workouts({ period, metric, scroller, noWorkouts }: WorkoutsProps) {
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const list = activitiesOf(period)
  const activities = useAppSelector((state) => selectActivities(state, list))
  const first = useLoaded(GetWorkoutActivities, { ...list, loadMore: false })
  const next = { ...list, loadMore: true }
  const isLoadingMore = usePending(GetWorkoutActivities.pendingId(next))
  const failureOfMore = useFailure(GetWorkoutActivities.pendingId(next))
  const loadMore = () => void dispatch(GetWorkoutActivities(next))
  const failure = activities ? failureOfMore : first.failure
  if (activities?.workouts.length === 0) return noWorkouts
  return (
    <>
      {activities && (
        <Virtuoso
          customScrollParent={scroller}
          data={activities.workouts}
          computeItemKey={(_, { id }) => id}
          defaultItemHeight={76}
          increaseViewportBy={{ top: 400, bottom: 1200 }}
          endReached={() => activities.hasMore && !isLoadingMore && loadMore()}
          itemContent={(_, workout) => (
            <div className={styles.workout}>
              <WorkoutActivityTile
                workout={workout}
                period={period}
                metric={metric}
                onTap={() =>
                  void navigate.push(WorkoutRoute, {
                    workoutId: workout.id,
                    workoutSpecId: workout.workoutSpecId,
                  })
                }
              />
            </div>
          )}
        />
      )}
      {failure && (
        <div className={styles.middle}>
          <HXFailedState message={failure.message} onRetry={activities ? loadMore : first.reload} />
        </div>
      )}
      {!activities &&
        !failure &&
        Array.from({ length: 10 }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
          <div key={index} className={styles.workout}>
            <Skeleton variant="rounded" height={68} />
          </div>
        ))}
    </>
  )
}

function NoWorkouts({ uid }: { uid: number | undefined }) {
  const name = useAppSelector((state) => selectUser(state, uid ?? 0)?.firstName) ?? 'This athlete'
  return (
    <div className={styles.middle}>
      {uid === undefined ? (
        <EmptyState title="Your training data will show here" subtitle="Go and log a workout!" />
      ) : (
        <EmptyState title={`${name} has not logged any training data yet`} />
      )}
    </div>
  )
}

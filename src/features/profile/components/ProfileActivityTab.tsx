import { useEffect, useState } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXSection } from '../../../design/views/HXSection'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import { MyTrainingRoute } from '../../analytics/analyticsRoutes'
import { ListAnnouncements } from '../../announcements/announcementsOperations'
import { VideosRoute, WorkoutRoute } from '../../feed/feedRoutes'
import { currentRange } from '../../timeSeries/timeSeries'
import { profileActivityComponents } from '../../users/profileComponents'
import { GetWorkoutActivities } from '../../workouts/workoutsOperations'
import { selectActivities } from '../../workouts/workoutsSelectors'
import { HXWorkoutsTable } from './HXWorkoutsTable'
import styles from './ProfileActivityTab.module.css'
import { ProfileRecentVideos } from './ProfileRecentVideos'

const shownWorkouts = 10

/** What a member did lately. */
export function ProfileActivityTab({ userId }: { userId: number }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  useEffect(() => {
    if (groupId !== undefined)
      void dispatch(ListAnnouncements({ groupId, taggedInUid: userId, refresh: true }))
  }, [dispatch, groupId, userId])
  const { recentVideos, recentTraining } = profileActivityComponents
  return (
    <div className={styles.parts}>
      <HXSection
        title={recentVideos.title}
        explanation={recentVideos.infoText}
        onTap={() => void navigate.push(VideosRoute, { uid: userId, startingTab: 'tagged' })}
      >
        <ProfileRecentVideos userId={userId} />
      </HXSection>
      <HXSection
        title={recentTraining.title}
        explanation={recentTraining.infoText}
        onTap={() => void navigate.push(MyTrainingRoute, { uid: userId })}
        flush
      >
        <RecentTraining userId={userId} />
      </HXSection>
    </div>
  )
}

function RecentTraining({ userId }: { userId: number }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const [range] = useState(() => currentRange('last30Days'))
  const list = { uid: userId, range }
  const activities = useAppSelector((state) => selectActivities(state, list))
  const failure = useFailure(GetWorkoutActivities.pendingId({ ...list, loadMore: false }))
  const load = () => void dispatch(GetWorkoutActivities({ ...list, loadMore: false }))
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for everybody that it shows
  useEffect(load, [userId])
  if (activities)
    return (
      <HXWorkoutsTable
        userId={userId}
        workouts={activities.workouts.slice(0, shownWorkouts)}
        onWorkoutTap={({ id: workoutId, workoutSpecId }) =>
          void navigate.push(WorkoutRoute, { workoutId, workoutSpecId })
        }
      />
    )
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={load} />
    </div>
  )
}

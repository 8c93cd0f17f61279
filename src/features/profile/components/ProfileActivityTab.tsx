import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { HXSection } from '../../../design/views/HXSection'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { MyTrainingRoute } from '../../analytics/analyticsRoutes'
import { VideosRoute, WorkoutRoute } from '../../feed/feedRoutes'
import { useCurrentRange } from '../../timeSeries/useCurrentRange'
import { profileActivityComponents } from '../../users/profileComponents'
import { GetWorkoutActivities } from '../../workouts/workoutsOperations'
import { selectActivities } from '../../workouts/workoutsSelectors'
import { HXWorkoutsTable } from './HXWorkoutsTable'
import styles from './ProfileActivityTab.module.css'
import { ProfileRecentVideos } from './ProfileRecentVideos'

const shownWorkouts = 10

/** The latest videos and workouts of a member. */
export function ProfileActivityTab({ userId }: { userId: number }) {
  const navigate = useNavigation()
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
  const navigate = useNavigation()
  const range = useCurrentRange('last30Days')
  const list = { uid: userId, range }
  const activities = useAppSelector((state) => selectActivities(state, list))
  const { failure, reload } = useLoaded(GetWorkoutActivities, { ...list, loadMore: false })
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
      <HXLoadingState failure={failure} onRetry={reload} />
    </div>
  )
}

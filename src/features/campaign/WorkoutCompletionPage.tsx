import { useEffect } from 'react'
import { type ArgsOf, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { StreakCompletionRoute } from '../streaks/streaksRoutes'
import { selectWorkout } from '../workouts/workoutsSelectors'
import { LeaderboardUpdateRoute, type WorkoutCompletionRoute } from './campaignRoutes'
import { selectActiveCampaign } from './campaignSelectors'
import { WorkoutCompletion } from './components/WorkoutCompletion'

/** Celebrates a workout that earned points; then comes the streak if today is new in it, and the leaderboard. */
export default function WorkoutCompletionPage(args: ArgsOf<typeof WorkoutCompletionRoute>) {
  usePageTitle('Workout Complete')
  const { workoutId, navigateToStreaks } = args
  const navigate = useNavigation()
  const { close } = usePage()
  const workout = useAppSelector((state) => selectWorkout(state, workoutId))
  const active = useAppSelector(selectActiveCampaign)
  // The workout can have earned its points in another team's campaign.
  const campaign = active?.id === workout?.campaignId ? active : undefined

  const isGone = !workout
  useEffect(() => {
    if (isGone) close()
  }, [isGone, close])
  if (!workout) return null

  const openLeaderboard = () => void navigate.replace(LeaderboardUpdateRoute, { workoutId })
  const onComplete = () => {
    const onContinue = campaign ? openLeaderboard : () => void navigate.toFirstPage()
    if (navigateToStreaks) void navigate.push(StreakCompletionRoute, { onContinue })
    else onContinue()
  }
  return <WorkoutCompletion workout={workout} rules={campaign?.rules} onComplete={onComplete} />
}

import { useEffect, useState } from 'react'
import { LoadingIndicatorPage } from '../../design/views/LoadingIndicatorPage'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type LeaderboardRankedEntry, leaderboardWithout } from '../summaries/leaderboard'
import { GetSummaries } from '../summaries/summariesOperations'
import type { Workout } from '../workouts/workout'
import { selectWorkout } from '../workouts/workoutsSelectors'
import { type Campaign, campaignPeriod } from './campaign'
import type { LeaderboardUpdateRoute } from './campaignRoutes'
import { selectActiveCampaign, selectCampaignLeaderboard } from './campaignSelectors'
import { SlidingLeaderboard } from './components/SlidingLeaderboard'
import { leaderboardUpdate } from './leaderboardUpdate'
import { pointsForAll } from './workoutPoints'

/** Shows whom an athlete has overtaken with a workout; closes by itself when that is nobody. */
export default function LeaderboardUpdatePage({ workoutId }: ArgsOf<typeof LeaderboardUpdateRoute>) {
  usePageTitle('Leaderboard')
  const campaign = useAppSelector(selectActiveCampaign)
  const workout = useAppSelector((state) => selectWorkout(state, workoutId))
  if (!campaign || !workout) return <Leave />
  return <CampaignUpdate campaign={campaign} workout={workout} />
}

function CampaignUpdate({ campaign, workout }: { campaign: Campaign; workout: Workout }) {
  const leaderboard = useAppSelector((state) => selectCampaignLeaderboard(state, campaign))
  const period = campaignPeriod(campaign)
  // The board loads anew since the workout was saved.
  const isPending = usePending(GetSummaries.pendingId(period))
  const { failure } = useLoaded(GetSummaries, period)

  // Points that others earn from now on don't disturb the rows on their way.
  const [board, setBoard] = useState<readonly LeaderboardRankedEntry[]>()
  if (!board && leaderboard && !isPending) setBoard(leaderboard)
  if (board) return <RankUpdate campaign={campaign} board={board} workout={workout} />
  return failure ? <Leave /> : <LoadingIndicatorPage />
}

interface RankUpdateProps {
  campaign: Campaign
  board: readonly LeaderboardRankedEntry[]
  workout: Workout
}

function RankUpdate({ campaign, board, workout }: RankUpdateProps) {
  const navigate = useNavigation()
  const [update] = useState(() => {
    const before = leaderboardWithout(workout, board, pointsForAll(workout, campaign.rules))
    return leaderboardUpdate(before, board, workout.uid)
  })
  if (!update) return <Leave />
  return (
    <SlidingLeaderboard
      campaignId={campaign.id}
      update={update}
      userId={workout.uid}
      onContinue={() => void navigate.toFirstPage()}
    />
  )
}

/** Returns to the first page. */
function Leave() {
  const navigate = useNavigation()
  useEffect(() => void navigate.toFirstPage(), [navigate])
  return null
}

import { useMemo } from 'react'
import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { allOf, useLoaded } from '../../../store/useLoaded'
import { selectGroupId, selectGroupUserIds } from '../../groups/groupsSelectors'
import { GetSummaries } from '../../summaries/summariesOperations'
import { selectSummaries } from '../../summaries/summariesSelectors'
import { useLoadedMembers, useMembers } from '../../users/useMembers'
import { isAthlete } from '../../users/user'
import { type Campaign, campaignPeriod, nameWithEmoji } from '../campaign'
import { GetCampaignWorkoutsActivityCount } from '../campaignOperations'
import { selectCampaignResults } from '../campaignSelectors'
import { CountedUp } from './CountedUp'
import { FavoriteWorkoutsChart } from './FavoriteWorkoutsChart'
import { RecapSection } from './RecapSection'
import { engagementOf, lengthInWeeks } from './recap'
import styles from './recapTexts.module.css'

/** How many of the team took part, and what they did. */
export function CampaignRecapTeamEngagement({ campaign }: { campaign: Campaign }) {
  const period = campaignPeriod(campaign)
  const summaries = useAppSelector((state) => selectSummaries(state, period))
  const { activitiesCount } = useAppSelector((state) => selectCampaignResults(state, campaign.id))
  const groupId = useAppSelector(selectGroupId)
  const areMembersKnown = useMembers(groupId)
  const loaded = allOf(
    useLoaded(GetSummaries, period),
    useLoaded(GetCampaignWorkoutsActivityCount),
    useLoadedMembers(groupId),
  )
  const { athletesEngaged, totalAthletes, totalWorkouts } = useEngagement(summaries)
  return (
    <RecapSection
      isLoaded={summaries !== undefined && activitiesCount !== undefined && areMembersKnown}
      {...loaded}
    >
      <p className={styles.statement}>
        <CountedUp value={athletesEngaged} />
        <span className={styles.soft}>/{totalAthletes} of your teammates</span>
        <br />
        took part in
        <br />
        {nameWithEmoji(campaign)}
      </p>
      <p className={styles.statement}>
        <CountedUp value={totalWorkouts} />
        <span className={styles.soft}> {totalWorkouts === 1 ? 'workout' : 'workouts'}</span>
        <br />
        {totalWorkouts === 1 ? 'was' : 'were'} logged over {counted(lengthInWeeks(campaign), 'week', 'weeks')}
      </p>
      <FavoriteWorkoutsChart workoutStats={activitiesCount ?? []} />
    </RecapSection>
  )
}

function useEngagement(summaries: Parameters<typeof engagementOf>[1] = []) {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const members = useAppSelector(selectGroupUserIds)
  const users = useAppSelector(({ users }) => users)
  return useMemo(() => {
    const athletes = members.filter((id) => users[id] && isAthlete(users[id], groupId))
    return engagementOf(athletes, summaries)
  }, [members, users, groupId, summaries])
}

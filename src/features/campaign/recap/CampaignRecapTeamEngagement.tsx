import { counted } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { allOf, useLoaded } from '../../../store/useLoaded'
import { totalsOf } from '../../summaries/summaries'
import { GetSummaries } from '../../summaries/summariesOperations'
import { selectSummaries } from '../../summaries/summariesSelectors'
import { type Campaign, campaignPeriod, nameWithEmoji } from '../campaign'
import { GetCampaignWorkoutsActivityCount } from '../campaignOperations'
import { selectCampaignResults } from '../campaignSelectors'
import { CountedUp } from './CountedUp'
import { FavoriteWorkoutsChart } from './FavoriteWorkoutsChart'
import { RecapSection } from './RecapSection'
import { lengthInWeeks } from './recap'
import styles from './recapTexts.module.css'

/** How many of the team took part, and what they did. */
export function CampaignRecapTeamEngagement({ campaign }: { campaign: Campaign }) {
  const period = campaignPeriod(campaign)
  const summaries = useAppSelector((state) => selectSummaries(state, period))
  const { activitiesCount, athletesCount } = useAppSelector((state) =>
    selectCampaignResults(state, campaign.id),
  )
  const loaded = allOf(useLoaded(GetSummaries, period), useLoaded(GetCampaignWorkoutsActivityCount))
  const athletesEngaged = new Set(summaries?.map(({ uid }) => uid)).size
  const { workoutsCount } = totalsOf(summaries ?? [])
  return (
    <RecapSection isLoaded={summaries !== undefined && activitiesCount !== undefined} {...loaded}>
      <p className={styles.statement}>
        <CountedUp value={athletesEngaged} />
        <span className={styles.soft}>
          {athletesCount !== undefined && `/${athletesCount}`} of your teammates
        </span>
        <br />
        took part in
        <br />
        {nameWithEmoji(campaign)}
      </p>
      <p className={styles.statement}>
        <CountedUp value={workoutsCount} />
        <span className={styles.soft}> {workoutsCount === 1 ? 'workout' : 'workouts'}</span>
        <br />
        {workoutsCount === 1 ? 'was' : 'were'} logged over {counted(lengthInWeeks(campaign), 'week', 'weeks')}
      </p>
      <FavoriteWorkoutsChart workoutStats={activitiesCount ?? []} />
    </RecapSection>
  )
}

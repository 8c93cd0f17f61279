/*
 * Shows the user's own part of a campaign's recap: a chart by week, three totals and the activity
 * that took the most time. One period, made from the campaign and the user, both loads the
 * summaries and selects them from the store. The chart and the totals are worked out from that
 * same list, while the top activity comes from the campaign's results and is loaded apart.
 */
import type { ReactNode } from 'react'
import { singleDigitTime } from '../../../lib/durations'
import { formatGrouped } from '../../../lib/numbers'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { totalsOf } from '../../summaries/summaries'
import { GetSummaries } from '../../summaries/summariesOperations'
import { selectSummaries } from '../../summaries/summariesSelectors'
import { activityNames } from '../../workouts/activity'
import { type Campaign, campaignPeriod, nameWithEmoji } from '../campaign'
import { GetTopWorkoutActivity } from '../campaignOperations'
import { selectCampaignResults } from '../campaignSelectors'
import { RecapSection } from './RecapSection'
import { weeklyPoints } from './recap'
import texts from './recapTexts.module.css'
import { WeeklyPointsChart } from './WeeklyPointsChart'
import styles from './YourCampaignTraining.module.css'

/** What the signed-in user did, week by week and in all. */
export function YourCampaignTraining({ campaign }: { campaign: Campaign }) {
  const period = campaignPeriod(
    campaign,
    useAppSelector(({ auth }) => auth.userId),
  )
  // Undefined until there is something to show, which keeps the section from counting as loaded;
  // an empty list does count.
  const summaries = useAppSelector((state) => selectSummaries(state, period))
  const loaded = useLoaded(GetSummaries, period)
  // Its state isn't passed to the section, so neither waiting for it nor a failure holds back the
  // chart and the totals.
  useLoaded(GetTopWorkoutActivity)
  // Without a top activity the last paragraph is left out. Its percentage is cut, not rounded:
  // 49.9 reads 49%.
  const { topActivity } = useAppSelector((state) => selectCampaignResults(state, campaign.id))
  // The content is built on every render, even before the summaries are there, so a missing list
  // has to count as an empty one.
  const { points, distance, time } = totalsOf(summaries ?? [])
  return (
    <RecapSection isLoaded={summaries !== undefined} {...loaded}>
      <section className={styles.block}>
        <h2 className={texts.headline}>
          Broken down by week,
          <br />
          here's YOUR {nameWithEmoji(campaign)} training
        </h2>
        <WeeklyPointsChart points={weeklyPoints(campaign, summaries ?? [])} />
      </section>
      <dl className={styles.block}>
        <YourCampaignTrainingStat
          label="Points Earned"
          value={formatGrouped(points)}
          unit={points === 1 ? 'pt' : 'pts'}
        />
        <YourCampaignTrainingStat label="Distance Traveled" value={formatGrouped(distance)} unit="m" />
        <YourCampaignTrainingStat label="Time Spent Active" value={singleDigitTime(time)} />
      </dl>
      {topActivity && (
        <p className={`${styles.block} ${styles.top}`}>
          <span className={texts.figure}>{Math.trunc(topActivity.percentOfTotal)}%</span> of YOUR active time
          was spent {activityNames[topActivity.activity]}
        </p>
      )}
    </RecapSection>
  )
}

/**
 * The unit is optional because a time is already formatted as a whole.
 */
const YourCampaignTrainingStat = (props: { label: string; value: ReactNode; unit?: string }) => (
  <div className={styles.stat}>
    <dt>{props.label}</dt>
    <dd className={styles.value}>
      {props.value} {props.unit && <small>{props.unit}</small>}
    </dd>
  </div>
)

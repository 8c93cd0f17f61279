import { useMemo } from 'react'
import picture from '../../../design/pictures/emptyTeamTraining.svg'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { TrendChart } from '../../../design/views/TrendChart'
import { addDays, isThisWeek, monday } from '../../../lib/dates'
import { formatDate, shortMonthDay } from '../../../lib/dateTexts'
import { hourMinutesDecimal, hoursMinutes } from '../../../lib/durations'
import { now } from '../../../lib/now'
import { compactRounded } from '../../../lib/numbers'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import type { Campaign } from '../../campaign/campaign'
import { GetCampaignSquads, GetSquadsPoints } from '../../campaign/campaignOperations'
import {
  type SquadMetric,
  selectCampaignResults,
  selectCampaignSquads,
} from '../../campaign/campaignSelectors'
import { getColorValue } from '../../squads/squad'
import { wholeStep } from '../chartScale'
import { loadSquads } from '../refreshSummary'
import { placesOf, squadTrends, weeksOf } from '../squadTrends'
import { EmptyState } from './EmptyState'
import styles from './SquadsStatsLineChart.module.css'

/** What the squads of a campaign have collected by the end of each week. */
export default function SquadsStatsLineChart({
  campaign,
  metric,
}: {
  campaign: Campaign
  metric: SquadMetric
}) {
  const dispatch = useAppDispatch()
  const { id: campaignId, start } = campaign
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId)) ?? []
  const stats = useAppSelector((state) => selectCampaignResults(state, campaignId).squadsPoints)
  const failure = useFailure(GetSquadsPoints, GetCampaignSquads)
  const trends = useMemo(() => squadTrends(campaign, stats ?? [], metric), [campaign, stats, metric])
  const highest = Math.max(0, ...[...trends.values()].flat().map(Number))
  const unit = metric === 'activeTime' ? 3600 : 1
  const step = unit * wholeStep((1.1 * highest) / 4 / unit)
  const weekEnd = (week: number) => addDays(monday(start), 7 * week)
  const valueText = { points: pointsText, activeTime: hoursMinutes, distance: metersText }[metric]
  return (
    <figure className={styles.figure} aria-label="Squads by week">
      <TrendChart
        lines={
          trends.size === 0
            ? [{ id: 'none', name: '', color: 'transparent', trend: weeksOf(campaign).map(() => null) }]
            : squads.flatMap((squad) => {
                const trend = trends.get(squad.id)
                return trend
                  ? [{ id: String(squad.id), name: squad.name, color: getColorValue(squad, squads), trend }]
                  : []
              })
        }
        places={placesOf(weeksOf(campaign))}
        height={250}
        scale={{ min: 0, max: 4 * step, step }}
        labelOf={(week) => (week % 2 === 0 ? shortMonthDay(weekEnd(week)) : '')}
        dateOf={(week) => {
          const lastDay = addDays(weekEnd(week), -1)
          return week === 0
            ? shortMonthDay(start)
            : isThisWeek(lastDay)
              ? 'Today'
              : formatDate(lastDay, now())
        }}
        formatStep={metric === 'activeTime' ? hourMinutesDecimal : compactRounded}
        formatValue={valueText}
        showMarks
        isStraight
        notice={
          trends.size === 0 &&
          (stats ? (
            <EmptyState
              image={picture}
              title="Squad training data will graph here"
              subtitle="Get your squad to log some workouts!"
            />
          ) : (
            <HXLoadingState failure={failure} onRetry={() => void dispatch(loadSquads(campaignId))} />
          ))
        }
      />
      <ul className={styles.legend}>
        {squads.map((squad) => (
          <li key={squad.id}>
            <span className={styles.dot} style={{ background: getColorValue(squad, squads) }} />
            {squad.name}
          </li>
        ))}
      </ul>
    </figure>
  )
}

const pointsText = (value: number) => `${compactRounded(value)} pts`
const metersText = (value: number) => `${compactRounded(value)} meters`

import { useMemo } from 'react'
import picture from '../../../design/pictures/emptyTeamTraining.svg'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { TrendChart } from '../../../design/views/TrendChart'
import { addDays, isThisWeek, monday } from '../../../lib/dates'
import { formatDate, shortMonthDay } from '../../../lib/dateTexts'
import { hourMinutesDecimal, hoursMinutes } from '../../../lib/durations'
import { compactRounded } from '../../../lib/numbers'
import { hour } from '../../../lib/spans'
import { useNow } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import type { Campaign } from '../../campaign/campaign'
import {
  type SquadMetric,
  selectCampaignResults,
  selectCampaignSquads,
} from '../../campaign/campaignSelectors'
import { useSquadsLoaded } from '../../campaign/useSquadsLoaded'
import { getColorValue } from '../../squads/squad'
import { wholeStep } from '../chartScale'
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
  const { id: campaignId, start } = campaign
  const squads = useAppSelector((state) => selectCampaignSquads(state, campaignId)) ?? []
  const stats = useAppSelector((state) => selectCampaignResults(state, campaignId).squadsPoints)
  const { failure, reload } = useSquadsLoaded(campaignId)
  const time = useNow((now) => now - (now % hour))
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
        places={placesOf(weeksOf(campaign), time)}
        height={250}
        scale={{ min: 0, max: 4 * step, step }}
        labelOf={(week) => (week % 2 === 0 ? shortMonthDay(weekEnd(week)) : '')}
        dateOf={(week) => {
          const lastDay = addDays(weekEnd(week), -1)
          return week === 0
            ? shortMonthDay(start)
            : isThisWeek(lastDay, time)
              ? 'Today'
              : formatDate(lastDay, time)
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
            <HXLoadingState failure={failure} onRetry={reload} />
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

const textOf = (value: number, one: string) =>
  `${compactRounded(value)} ${Math.round(value) === 1 ? one : `${one}s`}`
const pointsText = (value: number) => textOf(value, 'pt')
const metersText = (value: number) => textOf(value, 'meter')

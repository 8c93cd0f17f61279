import type { Trend } from '../../design/views/TrendChart'
import { addDays, calendarDaysBetween, monday } from '../../lib/dates'
import { hour } from '../../lib/spans'
import type { Campaign, SquadStats } from '../campaign/campaign'
import type { SquadMetric } from '../campaign/campaignSelectors'

/** The Mondays of a campaign, with the one after its last week. */
export function weeksOf({ start, end }: Campaign): readonly number[] {
  const first = monday(start)
  const count = Math.ceil((calendarDaysBetween(first, end) + 1) / 7)
  return Array.from({ length: count + 1 }, (_, week) => addDays(first, 7 * week))
}

/** Where the ends of these weeks stand, in weeks from the first: that of the week under way is now. */
export const placesOf = (weeks: readonly number[], now: number): readonly number[] =>
  weeks.map((next, week) => {
    const start = weeks[week - 1] ?? next
    const isUnderWay = start < now && now < next
    return isUnderWay ? week - 1 + (now - start) / (next - start) : week
  })

/** What each squad had collected at the end of each week, beginning with nothing. */
export function squadTrends(
  campaign: Campaign,
  stats: readonly SquadStats[],
  metric: SquadMetric,
): ReadonlyMap<number, Trend> {
  const weeks = weeksOf(campaign)
  const trends = new Map<number, (number | null)[]>()
  for (const { squadId, endOfWeek, ...values } of stats) {
    if (endOfWeek <= campaign.start) continue
    const trend = trends.get(squadId) ?? weeks.map((_, week) => (week === 0 ? 0 : null))
    trends.set(squadId, trend)
    // Where the gateway is, a week can end most of a day later than here. On a Monday the next is under way, too; but if
    // it is so only there, the last one here goes on.
    const ended = weeks.findIndex((next) => endOfWeek <= next + 14 * hour)
    const isNext = endOfWeek > (weeks[ended] ?? 0) && trend[ended] !== null
    const week = isNext ? ended + 1 : ended
    if (week > 0 && week in trend) trend[week] = values[metric]
  }
  return trends
}

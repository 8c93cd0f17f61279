import { endOfDay, isSameOrBetween } from '../../lib/dates'
import { type Campaign, campaignPeriod } from '../campaign/campaign'
import type { SummariesPeriod } from '../summaries/summaries'
import { currentRange, type TimeSeriesFilter, type TimeSeriesRange } from '../timeSeries/timeSeries'

/** The period that a page shows when it opens: the campaign under way, or else the last days. */
export const freshPeriod = (
  campaign: Campaign | undefined,
  otherwise: 'last7Days' | 'last30Days',
  today: number,
): SummariesPeriod => periodOf(campaign ? 'campaign' : otherwise, currentRange(otherwise, today), campaign)

/** The chosen period; a campaign is always shown as a whole. */
export const periodOf = (
  time: TimeSeriesFilter,
  range: TimeSeriesRange,
  campaign: Campaign | undefined,
): SummariesPeriod => (time === 'campaign' && campaign ? campaignPeriod(campaign) : { time, range })

/** The same period as it stood yesterday, where a leaderboard says who has moved since: in a campaign. */
export function dayBefore(
  { time, range, campaignId }: SummariesPeriod,
  campaign: Campaign | undefined,
  today: number,
): SummariesPeriod | undefined {
  const isCompared =
    campaign &&
    (time === 'campaign' || (time === 'last7Days' && isSameOrBetween(today, range.start, range.end)))
  if (!isCompared) return undefined
  // A campaign goes on after today, which is the day to leave out.
  return {
    time,
    campaignId,
    range: { start: range.start, end: Math.min(range.end, endOfDay(today)) },
    dayBefore: true,
  }
}

import { calendarDaysBetween, inDays } from '../../../lib/dates'
import type { LeaderboardRankedEntry } from '../../summaries/leaderboard'
import { activityNames } from '../../workouts/activity'
import type { WorkoutActivityCount, WorkoutSummary } from '../../workouts/workoutSummary'
import type { Campaign } from '../campaign'

// What a recap works out from a finished campaign's results.

/** A week that has begun counts as a whole. */
export const lengthInWeeks = ({ start, end }: Campaign): number => Math.ceil(inDays(start, end) / 7)

interface ActivityShare {
  readonly label: string
  /** Of a hundred. */
  readonly percent: number
}

const mostShares = 5

/** The shares of all workouts, the largest first; from the fifth activity on they are one. */
export function activityShares(counts: readonly WorkoutActivityCount[]): readonly ActivityShare[] {
  const shown = counts.length > mostShares ? mostShares - 1 : mostShares
  const sum = (items: readonly WorkoutActivityCount[]) => items.reduce((total, { count }) => total + count, 0)
  const total = sum(counts)
  const rest = counts.slice(shown)
  return [
    ...counts.slice(0, shown).map(({ activity, count }) => ({ label: activityNames[activity], count })),
    ...(rest.length > 0 ? [{ label: 'Others', count: sum(rest) }] : []),
  ]
    .sort((one, other) => other.count - one.count)
    .map(({ label, count }) => ({ label, percent: total === 0 ? 0 : (100 * count) / total }))
}

/** The best three as they stand on a podium: those in second place at the left, the others behind the first. */
export function podiumOf(leaderboard: readonly LeaderboardRankedEntry[]): readonly LeaderboardRankedEntry[] {
  const best = leaderboard.slice(0, 3)
  return [...best.filter(({ rank }) => rank === 2), ...best.filter(({ rank }) => rank !== 2)]
}

/** The points of each week of a campaign, counted from its first day. */
export function weeklyPoints(
  { start, end }: Campaign,
  summaries: readonly WorkoutSummary[],
): readonly number[] {
  // One that ends at midnight has no part in the day that begins then.
  const weeks = Array.from({ length: Math.ceil((calendarDaysBetween(start, end - 1) + 1) / 7) }, () => 0)
  for (const { date, points } of summaries) {
    const week = Math.floor(calendarDaysBetween(start, date) / 7)
    if (week in weeks) weeks[week] = (weeks[week] ?? 0) + points
  }
  return weeks
}

const seasons = ['winter', 'spring', 'summer', 'autumn'] as const

/** When a campaign started. */
export const seasonOf = ({ start }: Campaign): (typeof seasons)[number] =>
  seasons[Math.floor((new Date(start).getMonth() + 1) / 3) % 4] ?? 'winter'

import { weakMapMemoize } from '@reduxjs/toolkit'
import { intervalTotalMeters, intervalTotalWorkingSeconds, type Workout } from '../workouts/workout'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { type TrainingTotals, totalsOf } from './summaries'

/** An athlete on a board. A large team's has thousands: whoever draws some of them sees to their names. */
export interface LeaderboardRankedEntry extends TrainingTotals {
  readonly uid: number
  readonly rank: number
  /** 1 for whoever moved up since the day before, −1 for whoever moved down. */
  readonly rankChange?: number
}

/** The places of values in falling order, where equals share one: 1, 1, 2. */
export function denseRanks(values: readonly number[]): readonly number[] {
  let rank = 0
  return values.map((value, index) => {
    if (index === 0 || value !== values[index - 1]) rank++
    return rank
  })
}

/** The same, but whoever comes after equals has as many before them as their place says: 1, 1, 3. */
export function competitionRanks(values: readonly number[]): readonly number[] {
  let rank = 0
  return values.map((value, index) => {
    if (value !== values[index - 1]) rank = index + 1
    return rank
  })
}

/** The totals of each athlete: kept, for there is a board for each metric. */
const totalsByUser = weakMapMemoize((summaries: readonly WorkoutSummary[]) => {
  const byUser = new Map<number, WorkoutSummary[]>()
  for (const summary of summaries) {
    const own = byUser.get(summary.uid)
    if (own) own.push(summary)
    else byUser.set(summary.uid, [summary])
  }
  return Array.from(byUser, ([uid, own]) => ({ uid, ...totalsOf(own) }))
})

/** Everybody who has trained, the best first. */
export const leaderboardOf = (
  summaries: readonly WorkoutSummary[],
  metric: keyof TrainingTotals,
): readonly LeaderboardRankedEntry[] => ranked(totalsByUser(summaries), metric)

function ranked(
  entries: readonly Omit<LeaderboardRankedEntry, 'rank'>[],
  metric: keyof TrainingTotals,
): readonly LeaderboardRankedEntry[] {
  const sorted = entries.toSorted((one, other) => other[metric] - one[metric])
  const ranks = denseRanks(sorted.map((entry) => entry[metric]))
  return sorted.map((entry, index) => ({ ...entry, rank: ranks[index] ?? 0 }))
}

/** The board by points as it would stand without this workout, which also brought points to others who took part. */
export function leaderboardWithout(
  workout: Workout,
  leaderboard: readonly LeaderboardRankedEntry[],
  pointsOfOthers: number,
): readonly LeaderboardRankedEntry[] {
  const athletes = new Set([workout.uid, ...workout.sharedWith])
  const entries = leaderboard.map((entry) =>
    athletes.has(entry.uid)
      ? {
          ...entry,
          points: Math.max(0, entry.points - (entry.uid === workout.uid ? workout.points : pointsOfOthers)),
          time: Math.max(0, entry.time - intervalTotalWorkingSeconds(workout)),
          distance: Math.max(0, entry.distance - intervalTotalMeters(workout)),
          workoutsCount: Math.max(0, entry.workoutsCount - 1),
        }
      : entry,
  )
  return ranked(entries, 'points')
}

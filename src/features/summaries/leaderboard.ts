import { weakMapMemoize } from '@reduxjs/toolkit'
import type { Squad } from '../squads/squad'
import type { User } from '../users/user'
import { intervalTotalMeters, intervalTotalWorkingSeconds, type Workout } from '../workouts/workout'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { type TrainingTotals, totalsOf } from './summaries'

/** An athlete on a board. */
export interface LeaderboardRankedEntry extends TrainingTotals {
  readonly user: User
  readonly rank: number
  /** 1 for whoever moved up since the day before, −1 for whoever moved down. */
  readonly rankChange?: number
  readonly squadName?: string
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

/** What each athlete trained: remembered, for a board is made anew whenever anybody comes to be known. */
const totalsByUser = weakMapMemoize((summaries: readonly WorkoutSummary[]) => {
  const byUser = new Map<number, WorkoutSummary[]>()
  for (const summary of summaries) {
    const own = byUser.get(summary.uid)
    if (own) own.push(summary)
    else byUser.set(summary.uid, [summary])
  }
  return Array.from(byUser, ([uid, own]) => ({ uid, totals: totalsOf(own) }))
})

/** Everybody known who has trained, the best first. */
export function leaderboardOf(
  summaries: readonly WorkoutSummary[],
  users: Readonly<Record<number, User>>,
  metric: keyof TrainingTotals,
): readonly LeaderboardRankedEntry[] {
  const entries = totalsByUser(summaries).flatMap(({ uid, totals }) => {
    const user = users[uid]
    return user ? [{ user, ...totals }] : []
  })
  return ranked(entries, metric)
}

/** The squad that somebody competes for. */
export function squadNameOf(
  { id, squads: known }: User,
  squads: readonly Squad[],
  memberships: Readonly<Record<number, readonly number[]>>,
): string {
  const own = memberships[id] ?? known.map(({ squadId }) => squadId)
  return squads.find((squad) => own.includes(squad.id))?.name ?? 'No Squad'
}

function ranked(
  entries: readonly Omit<LeaderboardRankedEntry, 'rank'>[],
  metric: keyof TrainingTotals,
): readonly LeaderboardRankedEntry[] {
  const sorted = entries.toSorted((one, other) => other[metric] - one[metric])
  const ranks = denseRanks(sorted.map((entry) => entry[metric]))
  return sorted.map((entry, index) => ({ ...entry, rank: ranks[index] ?? 0 }))
}

/** The board by points as it would stand without this workout. */
export function leaderboardWithout(
  workout: Workout,
  leaderboard: readonly LeaderboardRankedEntry[],
): readonly LeaderboardRankedEntry[] {
  const entries = leaderboard.map((entry) =>
    entry.user.id === workout.uid
      ? {
          ...entry,
          points: Math.max(0, entry.points - workout.points),
          time: Math.max(0, entry.time - intervalTotalWorkingSeconds(workout)),
          distance: Math.max(0, entry.distance - intervalTotalMeters(workout)),
          workoutsCount: Math.max(0, entry.workoutsCount - 1),
        }
      : entry,
  )
  return ranked(entries, 'points')
}

import type { CalendarDate } from '../../lib/dates'
import { sortedBy } from '../../lib/sorting'
import type { Wellness } from '../journal/journal'
import { displayName, type User } from '../users/user'
import { paceValue, type Workout } from './workout'
import { isDistance, type WorkoutType } from './workoutTypes'

// How a workout compares with earlier ones of its kind: those of its athlete, and the team's.

export type PastResultsTab = 'personal' | 'team'

/** The columns of the tables, with their titles. */
export const pastResultsColumns = {
  rank: '',
  athlete: 'Athlete',
  date: 'Date',
  distance: 'Distance',
  time: 'Time',
  pace: 'Pace',
  effort: 'Effort',
  mood: 'Mood',
  sleep: 'Sleep',
} as const

export type PastResultsTableColumn = keyof typeof pastResultsColumns

export interface PastResultsOrder {
  readonly column: PastResultsTableColumn
  readonly isAscending: boolean
}

export const newestFirst: PastResultsOrder = { column: 'date', isAscending: false }

/** The columns of a tab. Of time and distance the one is shown in which such workouts differ. */
export function columnsOf(
  tab: PastResultsTab,
  type: WorkoutType,
  isOwn: boolean,
): readonly PastResultsTableColumn[] {
  if (tab === 'team') return ['rank', 'athlete', 'date', 'distance', 'pace']
  const columns = ['rank', 'date', isDistance(type) ? 'time' : 'distance', 'pace', 'effort'] as const
  return isOwn ? [...columns, 'mood', 'sleep'] : columns
}

/** A workout, with how its athlete felt that day. */
export interface PastResult extends Wellness {
  readonly workout: Workout
  /** Whose workout it is, once they are loaded. */
  readonly user?: User
  /** Whether it is the fastest of its athlete. */
  readonly isPrWorkout: boolean
}

type Values = (result: PastResult) => number | string

const values: Readonly<Record<PastResultsTableColumn, Values>> = {
  rank: () => 0,
  athlete: ({ user }) => (user ? displayName(user).toLowerCase() : ''),
  date: ({ workout }) => workout.timestamp,
  distance: ({ workout }) => workout.meters ?? Number.NEGATIVE_INFINITY,
  time: ({ workout }) => workout.workingSeconds ?? Number.NEGATIVE_INFINITY,
  pace: ({ workout }) => paceValue(workout),
  effort: ({ workout }) => workout.effort ?? 0,
  mood: ({ mood }) => mood?.value ?? Number.POSITIVE_INFINITY,
  sleep: ({ sleep }) => sleep?.value ?? Number.POSITIVE_INFINITY,
}

/** The rows of a table in their order. */
export function pastResultsOf(
  workouts: readonly Workout[],
  users: Readonly<Record<number, User>>,
  { column, isAscending }: PastResultsOrder,
  wellness: (userId: number, date: CalendarDate) => Wellness,
): readonly PastResult[] {
  const best = new Map<number, Workout>()
  for (const workout of workouts) {
    const other = best.get(workout.uid)
    if (paceValue(workout) > (other ? paceValue(other) : 0)) best.set(workout.uid, workout)
  }
  const rows = workouts.map((workout) => ({
    workout,
    user: users[workout.uid],
    isPrWorkout: best.get(workout.uid) === workout,
    ...wellness(workout.uid, workout.date),
  }))
  return sortedBy(rows, values[column], isAscending)
}

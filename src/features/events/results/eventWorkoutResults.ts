import { sortedBy } from '../../../lib/sorting'
import { type Availability, availabilityTypes } from '../../calendar/availability'
import type { Wellness } from '../../journal/journal'
import { type MembershipRole, reaches } from '../../memberships/membership'
import { compareUsers, displayName, type User } from '../../users/user'
import {
  displayPace,
  getPaceChange,
  intervalTotalMeters,
  intervalTotalWorkingSeconds,
  matchesWorkout,
  paceValue,
  type Workout,
} from '../../workouts/workout'
import { isDistance, type WorkoutType } from '../../workouts/workoutTypes'

// How the workout of an event went: who did it, who did another one, and who did none.

/** The tabs, with their labels. */
export const eventWorkoutResultsTabs = {
  assigned: 'Assigned',
  modified: 'Modified',
  noWorkout: 'No Workout',
} as const

export type EventWorkoutResultsTab = keyof typeof eventWorkoutResultsTabs

/** The columns of the tables, with their titles. */
export const eventWorkoutResultsColumns = {
  rank: { title: '', isSortable: false },
  athlete: { title: 'Athlete', isSortable: true },
  rsvp: { title: 'RSVP', isSortable: true },
  workout: { title: 'Workout', isSortable: false },
  activity: { title: 'Activity', isSortable: false },
  time: { title: 'Time', isSortable: true },
  distance: { title: 'Distance', isSortable: true },
  pace: { title: 'Pace', isSortable: true },
  lastAttempt: { title: 'Last Attempt', isSortable: true },
  effort: { title: 'Effort', isSortable: true },
  note: { title: 'Note', isSortable: true },
  mood: { title: 'Mood', isSortable: true },
  sleep: { title: 'Sleep', isSortable: true },
} as const

export type EventWorkoutResultsTableColumn = keyof typeof eventWorkoutResultsColumns

export interface EventWorkoutResultsOrder {
  readonly column: EventWorkoutResultsTableColumn
  readonly isAscending: boolean
}

/** The columns that a tab shows to somebody with this role. How athletes feel is for their coaches. */
export function generateColumns(
  tab: EventWorkoutResultsTab,
  role: MembershipRole,
  type: WorkoutType,
): readonly EventWorkoutResultsTableColumn[] {
  const columns: Record<EventWorkoutResultsTab, readonly EventWorkoutResultsTableColumn[]> = {
    // Of time and distance the one is shown that the plan leaves open.
    assigned: ['pace', isDistance(type) ? 'time' : 'distance', 'effort', 'lastAttempt', 'note'],
    modified: ['workout', 'activity', 'time', 'distance', 'effort', 'note'],
    noWorkout: ['rsvp', 'note'],
  }
  return ['rank', 'athlete', ...columns[tab], ...(reaches(role, 'coach') ? (['mood', 'sleep'] as const) : [])]
}

/** A row: somebody, with what they did and how they felt that day. */
export interface EventWorkoutResultsEntry extends Wellness {
  readonly user: User
  readonly workout?: Workout
  /** The same kind of workout, the last time before. */
  readonly lastAttempt?: Workout
  readonly isPersonalBest?: boolean
  /** Whether they wanted to come. */
  readonly rsvp?: Availability
}

/** The athlete's note to the workout, or why they didn't come. */
export const noteOf = ({ workout, rsvp }: EventWorkoutResultsEntry): string =>
  (workout ? workout.notes : rsvp?.reasonUnavailable) ?? ''

/** The same kind of workout by the same athlete, the last time before this one. */
export const lastAttemptBefore = (workout: Workout, attempts: readonly Workout[]): Workout | undefined =>
  attempts
    .filter(
      (other) =>
        other.uid === workout.uid && other.timestamp < workout.timestamp && matchesWorkout(other, workout),
    )
    .toSorted((one, other) => other.timestamp - one.timestamp)[0]

type Values = (entry: EventWorkoutResultsEntry) => number | string

const unknown = Number.NEGATIVE_INFINITY

/** Ascending begins with the highest effort, and with whoever felt and slept best. */
const values: Readonly<Record<EventWorkoutResultsTableColumn, Values>> = {
  rank: () => 0,
  athlete: ({ user }) => displayName(user).toLowerCase(),
  rsvp: ({ rsvp }) => availabilityTypes.indexOf(rsvp?.type ?? 'toBeDetermined'),
  workout: () => 0,
  activity: () => 0,
  time: ({ workout }) => (workout?.workingSeconds ? intervalTotalWorkingSeconds(workout) : unknown),
  distance: ({ workout }) => (workout ? intervalTotalMeters(workout) : unknown),
  pace: ({ workout }) => (workout ? paceValue(workout) : unknown),
  lastAttempt: ({ workout, lastAttempt }) =>
    workout && lastAttempt ? getPaceChange(workout, lastAttempt) : unknown,
  effort: ({ workout }) => -(workout?.effort ?? 0),
  note: (entry) => noteOf(entry).toLowerCase(),
  mood: ({ mood }) => -(mood?.value ?? -1),
  sleep: ({ sleep }) => -(sleep?.value ?? -1),
}

/** Sorts by a column. Entries that are alike in it stand by name, in either direction. */
export function sortWorkoutResultsEntries(
  entries: readonly EventWorkoutResultsEntry[],
  { column, isAscending }: EventWorkoutResultsOrder,
): readonly EventWorkoutResultsEntry[] {
  const byName = entries.toSorted((one, other) => compareUsers(one.user, other.user))
  return sortedBy(byName, values[column], isAscending)
}

/** Each athlete's fastest, and of these the fastest first. */
export function bestWorkouts(entries: readonly EventWorkoutResultsEntry[]): readonly Workout[] {
  const best = new Map<number, Workout>()
  for (const { workout } of sortWorkoutResultsEntries(entries, { column: 'pace', isAscending: false }))
    if (workout && !best.has(workout.uid)) best.set(workout.uid, workout)
  return [...best.values()]
}

/** By how much a pace has changed: 2.5s faster; a dash where it is a speed */
export function paceChangeText(workout: Workout, lastAttempt: Workout): string {
  if (![workout, lastAttempt].every((each) => displayPace(each).includes(':'))) return '-'
  const change = getPaceChange(workout, lastAttempt)
  const seconds = Math.abs(change).toFixed(1)
  return seconds === '0.0' ? 'Same pace' : `${seconds}s ${change < 0 ? 'slower' : 'faster'}`
}

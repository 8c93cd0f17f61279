import type { DistanceUnit } from '../../lib/units'
import type { WorkoutActivity } from './activity'
import type { IntegrationType } from './integrationType'
import type { PaceSplit } from './pace'
import type { CoreWorkout, Workout } from './workout'
import type { WorkoutType } from './workoutTypes'

/** A workout as its form holds it, before it is sent. */
export interface WorkoutInfo extends CoreWorkout {
  /** The stored workout as its form began with it: only the difference is saved. A new one has none. */
  readonly before?: Workout
  readonly timestamp?: number
  readonly activity: WorkoutActivity
  readonly workoutType: WorkoutType
  readonly strokeRate?: number
  readonly watts?: number
  readonly effort?: number
  readonly workoutSpecId?: number
  readonly calendarId?: number
  readonly location?: string
  readonly notes?: string
  readonly targetMetric?: number
  readonly targetUnits?: string
  readonly mentions: readonly number[]
  /** Ids of files, which are uploaded before the workout is sent. */
  readonly images: readonly string[]
  readonly inputUnit?: DistanceUnit
  readonly paceSplit?: PaceSplit
  /** The teams it is shown in. */
  readonly groups: readonly number[]
  /** Who took part, by the team in which they were tagged. */
  readonly tags: Readonly<Record<number, readonly number[]>>
  /** The teams in which the stored workout was shown before. */
  readonly savedGroups: readonly number[]
  /** How `groups` differ from them. */
  readonly addedGroups: readonly number[]
  readonly removedGroups: readonly number[]
  readonly integrationType?: IntegrationType
}

/** What is known of a stored workout when a change of it is saved: only the difference is sent. */
export type KnownWorkout = Pick<Workout, 'id' | 'sharedWith'> &
  Pick<WorkoutInfo, keyof Workout & keyof WorkoutInfo>

export const emptyWorkoutInfo: WorkoutInfo = {
  activity: 'rowingOnWater',
  workoutType: 'singleDistance',
  mentions: [],
  images: [],
  groups: [],
  tags: {},
  savedGroups: [],
  addedGroups: [],
  removedGroups: [],
}

/** Everybody who took part, each once. */
export const taggedAthletes = ({ tags, groups }: Pick<WorkoutInfo, 'tags' | 'groups'>): number[] => {
  // Numbers as keys of an object don't keep their order; that of the teams does.
  const teams = new Set([...groups, ...Object.keys(tags).map(Number)])
  return [...new Set([...teams].flatMap((groupId) => tags[groupId] ?? []))]
}

/** Whose a new workout is: that of whoever sends it, or if they only write it down for others, of the first of these. */
export function athleteOf(info: WorkoutInfo, sender: number): number | undefined {
  const athletes = taggedAthletes(info)
  return athletes.includes(sender) ? sender : athletes[0]
}

/** Which teams are to see a stored workout anew, and which no longer. */
export const teamChanges = (before: readonly number[], groups: readonly number[]) => ({
  addedGroups: groups.filter((id) => !before.includes(id)),
  removedGroups: before.filter((id) => !groups.includes(id)),
})

declare module '../outbox/outbox' {
  interface SubmissionInfos {
    workout: WorkoutInfo
  }
}

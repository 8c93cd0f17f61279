import type { CoreWorkout } from '../workouts/workout'
import type { CalendarEntry } from './calendarEntry'

/** An event as a form holds it until it is saved. */
export interface CalendarEntryInfo {
  /** `newEntry` until it is created. */
  readonly id: number
  readonly groupId: number
  readonly title: string
  readonly start: number
  readonly end: number
  /** The end of the last day on which it repeats, every week; nothing for a single event. */
  readonly until?: number
  /** The zone whose clocks it goes by. */
  readonly timezone: string
  readonly location?: string
  readonly notes?: string
  /** The ids of its photos among the app's files. */
  readonly media: readonly string[]
  readonly mentions: readonly number[]
}

export const newEntry = -1

/** A stored event with its workout. */
export interface PlannedEvent {
  readonly entry: CalendarEntry
  readonly spec?: WorkoutSpecInfo | undefined
}

/** A planned workout as a form holds it until its event is saved. */
export interface WorkoutSpecInfo extends CoreWorkout {
  readonly powerGoal?: number
  readonly effort?: number
}

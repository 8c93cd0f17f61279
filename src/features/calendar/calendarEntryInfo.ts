import { pick } from '../../lib/pick'
import { nullIfEmpty } from '../../lib/texts'
import type { CoreWorkout } from '../workouts/workout'
import { type CalendarEntry, type EventTexts, eventTexts } from './calendarEntry'

/** An event as a form holds it until it is saved. */
export interface CalendarEntryInfo extends EventTexts {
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
  /** The ids of its photos among the app's files. */
  readonly media: readonly string[]
  readonly mentions: readonly number[]
}

export const newEntry = -1

/** Its texts as they are sent: notes of blanks only are none. */
export const sentTexts = (info: EventTexts): EventTexts => ({
  ...pick(info, eventTexts),
  notes: nullIfEmpty(info.notes),
})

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

/** What people set of a planned workout. */
export const specFields = [
  'name',
  'activity',
  'workoutType',
  'meters',
  'workingSeconds',
  'intervalCount',
  'restSeconds',
  'powerGoal',
  'effort',
] as const satisfies readonly (keyof WorkoutSpecInfo)[]

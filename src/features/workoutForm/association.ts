import { format } from 'date-fns'
import { isSameOrBetween } from '../../lib/dates'
import { timeText } from '../../lib/dateTexts'
import { ordinal } from '../../lib/numbers'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { type CoreWorkout, matchesWorkout, type WorkoutSpec } from '../workouts/workout'

/** An event that a workout may have been done for, with what was planned for it. */
export interface Association {
  readonly entry: CalendarEntry
  readonly spec?: WorkoutSpec
}

/** The events of the day whose plan is this very workout, then those without a plan. */
export function findAssociations(
  workout: CoreWorkout,
  time: number,
  entries: readonly CalendarEntry[],
  specs: Readonly<Record<number, WorkoutSpec>>,
): readonly Association[] {
  const thatDay = entries.filter(({ start, end }) => isSameOrBetween(time, start, end))
  const planned = thatDay.flatMap((entry): Association[] => {
    const spec = specs[entry.workoutSpecId ?? -1]
    return spec && matchesWorkout(workout, spec) ? [{ entry, spec }] : []
  })
  const open = thatDay.filter(({ workoutSpecId }) => workoutSpecId === undefined)
  return [...planned, ...open.map((entry) => ({ entry }))]
}

const day = (time: number) => `${format(time, 'EEE')} ${ordinal(new Date(time).getDate())}`

/** Tue 3rd; Tue 3rd - Thu 5th. Of two practices a day the time tells which. */
export function datesOf({ start, end, title, id }: CalendarEntry, others: readonly CalendarEntry[]): string {
  const dates = day(start) === day(end) ? day(start) : `${day(start)} - ${day(end)}`
  const hasTwin = others.some((other) => other.id !== id && other.title === title)
  return hasTwin ? `${dates}, ${timeText(start)}` : dates
}

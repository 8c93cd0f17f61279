import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import type { CalendarDate } from '../../src/lib/dates'
import { memoized } from '../memoized'
import { totalsOf, trainedOn } from './results'

export interface TrainingDay {
  readonly uid?: number | undefined
  readonly date: CalendarDate
  /** In meters. */
  readonly distance: number
  /** In seconds. */
  readonly time: number
  readonly count: number
  readonly points: number
  readonly load: number
}

/** An athlete's workouts added up by day, the last day first. */
export const trainingDays = memoized((workouts: Iterable<Workout>): readonly TrainingDay[] => {
  const days = new Map<CalendarDate, TrainingDay>()
  for (const workout of workouts) {
    const date = trainedOn(workout)
    const { meters, seconds } = totalsOf(workout)
    const { distance, time, count, points, load } = days.get(date) ?? nothing
    days.set(date, {
      uid: workout.uid,
      date,
      distance: distance + meters,
      time: time + seconds,
      count: count + 1,
      points: points + (workout.points ?? 0),
      load: load + (workout.trainingLoad ?? 0),
    })
  }
  return [...days.values()].sort((one, other) => (one.date < other.date ? 1 : -1))
})

const nothing = { distance: 0, time: 0, count: 0, points: 0, load: 0 }

import { create } from '@bufbuild/protobuf'
import { Availability_Type } from '../protocol/gen/halvex/app/v3/availabilities_pb'
import {
  type User_UserAccountability,
  User_UserAccountabilitySchema,
} from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { startOf } from './calendar/eventTimes'
import type { Tables } from './tables'

const month = 30 * 24 * 60 * 60 * 1000

/** How often somebody came to what they had answered to in the past month, and did the training planned for it. */
export function accountabilityOf(tables: Tables, uid: number | undefined): User_UserAccountability {
  const answers = tables.availabilities.all().filter((answer) => answer.uid === uid)
  const events = answers.flatMap(({ calendarId, type }) => {
    const event = tables.calendarEntries.get(calendarId ?? 0)
    const isPast = event && startOf(event) < now() && startOf(event) > now() - month
    return isPast ? { ...event, hasCome: type === Availability_Type.AVAILABLE } : []
  })
  const done = new Set(
    tables.workouts.all().flatMap((workout) => (workout.uid === uid ? (workout.calendarId ?? []) : [])),
  )
  const planned = events.filter(({ workoutSpecId }) => workoutSpecId)
  const eventsAttended = events.filter(({ hasCome }) => hasCome).length
  const workoutsCompleted = planned.filter(({ id }) => done.has(id ?? 0)).length
  return create(User_UserAccountabilitySchema, {
    eventsAttended,
    eventsAssigned: events.length,
    attendanceRate: eventsAttended / (events.length || 1),
    workoutsCompleted,
    workoutsAssigned: planned.length,
    workoutCompletionRate: workoutsCompleted / (planned.length || 1),
  })
}

import { create } from '@bufbuild/protobuf'
import { Availability_Type } from '../protocol/gen/halvex/app/v3/availabilities_pb'
import type { Membership } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { User_UserAccountabilitySchema } from '../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../src/lib/now'
import { day } from '../src/lib/spans'
import { startOf } from './calendar/eventTimes'
import { timeOf } from './dates'
import type { Tables } from './tables'

const month = 30 * day

/**
 * How often somebody came to their team's events in the past month, and did the training planned for them. An event is
 * for the whole team, so one that they never answered counts as well, but none from before they joined.
 */
export function accountabilityOf(tables: Tables, { uid, parentId: groupId, start }: Membership) {
  const since = Math.max(now() - month, timeOf(start))
  const events = tables.calendarEntries
    .by('groupId', groupId)
    .filter((event) => startOf(event) > since && startOf(event) < now())
  const planned = events.filter(({ workoutSpecId }) => workoutSpecId)
  const came = new Set(
    tables.availabilities
      .by('uid', uid)
      .flatMap(({ type, calendarId }) => (type === Availability_Type.AVAILABLE ? calendarId : [])),
  )
  const trained = new Set(tables.workouts.by('uid', uid).map(({ calendarId }) => calendarId))
  const eventsAttended = events.filter(({ id }) => came.has(id)).length
  const workoutsCompleted = planned.filter(({ id }) => trained.has(id)).length
  return create(User_UserAccountabilitySchema, {
    eventsAttended,
    eventsAssigned: events.length,
    attendanceRate: eventsAttended / (events.length || 1),
    workoutsCompleted,
    workoutsAssigned: planned.length,
    workoutCompletionRate: workoutsCompleted / (planned.length || 1),
  })
}

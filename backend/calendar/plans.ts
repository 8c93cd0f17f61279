import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import type { CalendarEntry } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { type WorkoutSpec, WorkoutSpecSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../src/lib/now'
import { refuse } from '../rights'
import type { Caller } from '../service'
import type { Tables } from '../tables'
import { changedPlan, type PlanChange } from './eventRequests'

/** The workouts that are planned. Each event has one of its own, so that it can be changed by itself. */
export function openPlans({ workoutSpecs: specs }: Tables) {
  const specOf = ({ workoutSpecId }: Pick<CalendarEntry, 'workoutSpecId'>) => specs.get(workoutSpecId ?? 0)

  /** Another event's workout, to be planned once more; refuses those of other teams. */
  function specFrom(groupId: number | undefined, workoutSpecId: number | undefined) {
    const spec = specOf({ workoutSpecId })
    if (workoutSpecId !== undefined && spec?.groupId !== groupId)
      throw refuse('This workout isn’t planned in this team.')
    return spec
  }

  /** The event with a workout like this, or without one. */
  function withPlan(caller: Caller, event: CalendarEntry, plan: WorkoutSpec | undefined): CalendarEntry {
    if (!plan) return { ...event, workoutSpecId: undefined }
    const time = timestampFromMs(now())
    const by = { uid: caller.uid, lastModifiedByUid: caller.uid, createdAt: time, updatedAt: time }
    const spec = { ...plan, ...by, id: specs.nextId(), groupId: event.groupId }
    specs.put(spec.id, spec)
    return { ...event, workoutSpecId: spec.id }
  }

  /** The event after its workout was changed. Where there is none, the change must say what is to be trained. */
  function withChangedPlan(caller: Caller, event: CalendarEntry, change: PlanChange): CalendarEntry {
    const spec = specOf(event)
    if (spec) specs.put(spec.id ?? 0, changedPlan(spec, change))
    else if (change.fields.includes('workoutType'))
      return withPlan(caller, event, changedPlan(create(WorkoutSpecSchema), change))
    return event
  }

  return { specOf, specFrom, withPlan, withChangedPlan }
}

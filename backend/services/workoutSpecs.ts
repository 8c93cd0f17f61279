import { WorkoutSpecs } from '../../protocol/gen/halvex/app/v3/workout_specs_pb'
import { requireRole } from '../rights'
import { service } from '../service'

/** Members read what is planned for their team; the calendar's service writes it. */
export const workoutSpecs = service(WorkoutSpecs, ({ tables }) => ({
  listWorkoutSpecs({ groupId, ids }, caller) {
    requireRole(tables, caller, groupId)
    const { workoutSpecs } = tables
    const asked = ids.length > 0 ? ids.flatMap((id) => workoutSpecs.get(id) ?? []) : workoutSpecs.all()
    return { workoutSpecs: asked.filter((spec) => spec.groupId === groupId) }
  },
}))

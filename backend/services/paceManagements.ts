import { Code } from '@connectrpc/connect'
import {
  ListPaceManagementResponseSchema,
  PaceManagements,
} from '../../protocol/gen/halvex/app/v3/pace_managements_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { inWireForm } from '../remembered'
import { membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { paceReferenceOf } from '../training/benchmarks'

const listed = inWireForm(ListPaceManagementResponseSchema, (workouts: readonly Workout[]) => {
  const reference = paceReferenceOf(workouts)
  if (!reference) return {}
  const { workout, benchmark, maxWatts } = reference
  const { uid, timestamp, createdAt, updatedAt } = workout
  return { items: [{ id: uid, uid, timestamp, createdAt, updatedAt, benchmark, maxWatts }] }
})

/** What the power of a team's rowers is measured against. */
export const paceManagements = service(PaceManagements, ({ tables }) => ({
  listPaceManagement({ owner }, caller) {
    if (owner.case !== 'groupId') throw refuse('Please name a team.', Code.InvalidArgument)
    requireRole(tables, caller, owner.value)
    return listed(Array.from(membersOf(tables, owner.value), (uid) => [tables.workouts.by('uid', uid)]))
  },
}))

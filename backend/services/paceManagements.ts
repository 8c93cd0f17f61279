import { create } from '@bufbuild/protobuf'
import { Code } from '@connectrpc/connect'
import {
  type PaceManagement,
  PaceManagementSchema,
  PaceManagements,
} from '../../protocol/gen/halvex/app/v3/pace_managements_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { memoized } from '../memoized'
import { membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { paceReferenceOf } from '../training/benchmarks'
import { countedFor } from '../training/shownTraining'

const paceOf = memoized((workouts: Iterable<Workout>): PaceManagement | undefined => {
  const reference = paceReferenceOf(workouts)
  if (!reference) return undefined
  const { workout, benchmark, maxWatts } = reference
  const { uid, timestamp, createdAt, updatedAt } = workout
  return create(PaceManagementSchema, { id: uid, uid, timestamp, createdAt, updatedAt, benchmark, maxWatts })
})

/** The results against which the power of a team's rowers is measured. */
export const paceManagements = service(PaceManagements, ({ tables }) => ({
  listPaceManagement({ owner }, caller) {
    if (owner.case !== 'groupId') throw refuse('Please name a team.', Code.InvalidArgument)
    requireRole(tables, caller, owner.value)
    const members = [...membersOf(tables, owner.value)]
    return { items: members.flatMap((uid) => paceOf(countedFor(tables, caller, owner.value, uid)) ?? []) }
  },
}))

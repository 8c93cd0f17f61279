import { Code } from '@connectrpc/connect'
import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import {
  ListPaceManagementResponseSchema,
  PaceManagements,
} from '../../protocol/gen/halvex/app/v3/pace_managements_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { BenchmarkFilterUnit } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { inWireForm } from '../remembered'
import { membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { benchmarksOf } from '../training/benchmarks'

const listed = inWireForm(ListPaceManagementResponseSchema, (workouts: readonly Workout[]) => {
  const benchmarks = benchmarksOf(Group_Sport.ROWING, [workouts])
  const bestOver = (unit: BenchmarkFilterUnit, value: number) =>
    benchmarks.find(({ test }) => test.filterUnit === unit && test.unitFilterValue === value)?.best
  const best = bestOver(BenchmarkFilterUnit.METERS, 2000)
  if (!best) return {}
  const { uid, timestamp, createdAt, updatedAt } = best.workout
  const maxWatts = bestOver(BenchmarkFilterUnit.WORKING_SECONDS, 60)?.value ?? 0
  return { items: [{ id: uid, uid, timestamp, createdAt, updatedAt, benchmark: best.value, maxWatts }] }
})

/** What the power of rowers is measured against: their best 2,000 meters, and their best minute. */
export const paceManagements = service(PaceManagements, ({ tables }) => ({
  listPaceManagement({ owner }, caller) {
    if (owner.case !== 'groupId') throw refuse('Please name a team.', Code.InvalidArgument)
    requireRole(tables, caller, owner.value)
    return listed(Array.from(membersOf(tables, owner.value), (uid) => [tables.workouts.by('uid', uid)]))
  },
}))

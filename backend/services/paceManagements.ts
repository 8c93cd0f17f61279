import { Code } from '@connectrpc/connect'
import { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { PaceManagements } from '../../protocol/gen/halvex/app/v3/pace_managements_pb'
import { BenchmarkFilterUnit } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { benchmarksOf } from '../training/benchmarks'

/** What the power of rowers is measured against: their best 2,000 meters, and their best minute. */
export const paceManagements = service(PaceManagements, ({ tables }) => ({
  listPaceManagement({ owner }, caller) {
    if (owner.case !== 'groupId') throw refuse('Please name a team.', Code.InvalidArgument)
    requireRole(tables, caller, owner.value)
    const members = membersOf(tables, owner.value)
    const benchmarks = benchmarksOf(
      Group_Sport.ROWING,
      tables.workouts.all().filter(({ uid = 0 }) => members.has(uid)),
    )
    const bestOver = (unit: BenchmarkFilterUnit, value: number) =>
      benchmarks.find(({ benchmark }) => benchmark.filterUnit === unit && benchmark.unitFilterValue === value)
        ?.best
    const minute = bestOver(BenchmarkFilterUnit.WORKING_SECONDS, 60)
    return {
      items: [...(bestOver(BenchmarkFilterUnit.METERS, 2000) ?? [])].map(([uid, { workout, result }]) => ({
        id: uid,
        uid,
        timestamp: workout.timestamp,
        createdAt: workout.createdAt,
        updatedAt: workout.updatedAt,
        benchmark: result,
        maxWatts: minute?.get(uid)?.result ?? 0,
      })),
    }
  },
}))

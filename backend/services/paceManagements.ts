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
    const athletes = [...membersOf(tables, owner.value)].map((uid) => tables.workouts.by('uid', uid))
    const benchmarks = benchmarksOf(Group_Sport.ROWING, athletes)
    const resultsOver = (unit: BenchmarkFilterUnit, value: number) =>
      benchmarks.find(({ test }) => test.filterUnit === unit && test.unitFilterValue === value)?.results
    const minute = resultsOver(BenchmarkFilterUnit.WORKING_SECONDS, 60)
    return {
      items: [...(resultsOver(BenchmarkFilterUnit.METERS, 2000) ?? [])].map(([uid, { workout, value }]) => ({
        id: uid,
        uid,
        timestamp: workout.timestamp,
        createdAt: workout.createdAt,
        updatedAt: workout.updatedAt,
        benchmark: value,
        maxWatts: minute?.get(uid)?.value ?? 0,
      })),
    }
  },
}))

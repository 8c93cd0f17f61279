import { Code } from '@connectrpc/connect'
import { GroupWorkouts } from '../../protocol/gen/halvex/app/v3/group_workouts_pb'
import { refuse, requireRole } from '../rights'
import { service } from '../service'
import { sharesOf } from '../shown'
import { visibleWorkouts } from '../training/sharing'

/** Members see which of their workouts a team is shown. */
export const groupWorkouts = service(GroupWorkouts, ({ tables }) => ({
  getGroupWorkout({ groupId, workoutId }, caller) {
    requireRole(tables, caller, groupId)
    const share = sharesOf(tables, workoutId).find((share) => share.groupId === groupId)
    if (!share) throw refuse('This workout isn’t shown in this team.', Code.NotFound)
    return share
  },

  listGroupWorkouts({ workoutId }, caller) {
    const workout = tables.workouts.get(workoutId ?? 0)
    if (!workout || !visibleWorkouts(tables, caller.uid)(workout))
      throw refuse('This workout no longer exists.', Code.NotFound)
    return { groupWorkouts: sharesOf(tables, workoutId) }
  },
}))

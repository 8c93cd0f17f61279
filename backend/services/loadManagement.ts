import { timestampMs } from '@bufbuild/protobuf/wkt'
import { LoadManagement } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import { now } from '../../src/lib/now'
import { requireRole } from '../rights'
import { service } from '../service'
import { dailyLoads } from '../training/loads'
import { membersOf } from '../training/sharing'

/** How much the members of a team have trained, worked out from what they logged. */
export const loadManagement = service(LoadManagement, ({ tables }) => ({
  listLoadManagementEntries({ groupId, start, end, userIds }, caller) {
    requireRole(tables, caller, groupId)
    const members = membersOf(tables, groupId)
    const workouts = tables.workouts.all()
    const until = Math.min(end ? timestampMs(end) : now(), now())
    return {
      userEntries: userIds
        .filter((uid) => members.has(uid))
        .flatMap((uid) =>
          dailyLoads(
            uid,
            workouts.filter((workout) => workout.uid === uid),
            start ? timestampMs(start) : until,
            until,
          ),
        ),
    }
  },
}))

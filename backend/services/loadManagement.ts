import { Code } from '@connectrpc/connect'
import { LoadManagement } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import { dateIn, timeOf } from '../dates'
import { isCoach, membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { trainingDays } from '../training/days'
import { dailyLoads } from '../training/loads'

const year = 366 * day

/**
 * How much the members of a team have trained, and the team on average, worked out from what they logged. Each is for
 * themselves and their coaches.
 */
export const loadManagement = service(LoadManagement, ({ tables }) => ({
  listLoadManagementEntries({ groupId, start, end, userIds }, caller) {
    const { role } = requireRole(tables, caller, groupId)
    const until = Math.min(end ? timeOf(end) : now(), now())
    const from = start ? timeOf(start) : until
    if (until - from > year) throw refuse('Please ask for a period of up to a year.', Code.InvalidArgument)

    const members = membersOf(tables, groupId)
    function loadsOf(uids: readonly number[]) {
      const workouts = uids.map((uid) => tables.workouts.by('uid', uid))
      // Today is what their clocks showed when they last trained.
      const timezone = workouts.findLast((own) => own.length > 0)?.at(-1)?.timezone
      const days = workouts.map((own) => trainingDays(own))
      return dailyLoads(days, dateIn(timezone, from), dateIn(timezone, until))
    }
    return {
      groupEntries: loadsOf([...members]).map((load) => ({ ...load, groupId })),
      userEntries: userIds
        .filter((uid) => members.has(uid) && (uid === caller.uid || isCoach(role)))
        .flatMap((uid) => loadsOf([uid]).map((load) => ({ ...load, uid }))),
    }
  },
}))

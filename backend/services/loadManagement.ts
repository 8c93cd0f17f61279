import { Code } from '@connectrpc/connect'
import { LoadManagement } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { dateIn } from '../../src/lib/dateIn'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import { timeOf } from '../dates'
import { isCoach, membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import { trainingDays } from '../training/days'
import { dailyLoads } from '../training/loads'
import { shownIn } from '../training/shownTraining'

const year = 366 * day

/**
 * How much the members of a team have trained, worked out from all that they logged, for themselves and their coaches;
 * and for everybody the team on average, of what it is shown.
 */
export const loadManagement = service(LoadManagement, ({ tables }) => ({
  listLoadManagementEntries({ groupId, start, end, userIds }, caller) {
    const { role } = requireRole(tables, caller, groupId)
    const until = Math.min(end ? timeOf(end) : now(), now())
    const from = start ? timeOf(start) : until
    if (until - from > year) throw refuse('Please ask for a period of up to a year.', Code.InvalidArgument)

    const members = membersOf(tables, groupId)
    const loadsOf = (athletes: readonly Iterable<Workout>[], timezone: string | undefined) =>
      dailyLoads(
        athletes.map((own) => trainingDays(own)),
        dateIn(timezone, from),
        dateIn(timezone, until),
      )
    function loadsOfOne(uid: number) {
      const workouts = tables.workouts.by('uid', uid)
      // Today is what their clock showed when they last trained.
      return loadsOf([workouts], workouts.at(-1)?.timezone)
    }
    const team = Array.from(members, (uid) => shownIn(tables, groupId, uid))
    return {
      groupEntries: loadsOf(team, tables.groups.get(groupId ?? 0)?.timezone).map((load) => ({
        ...load,
        groupId,
      })),
      userEntries: userIds
        .filter((uid) => members.has(uid) && (uid === caller.uid || isCoach(role)))
        .flatMap((uid) => loadsOfOne(uid).map((load) => ({ ...load, uid }))),
    }
  },
}))

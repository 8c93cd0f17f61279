import { type Timestamp, timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Engagement_Type, Engagements } from '../../protocol/gen/halvex/app/v3/engagements_pb'
import { membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import type { Tables } from '../tables'

interface Deed {
  readonly uid?: number
  readonly createdAt?: Timestamp
}

/** What counts as taking part. */
const kinds: readonly (readonly [Engagement_Type, (tables: Tables) => readonly Deed[]])[] = [
  [Engagement_Type.ANNOUNCEMENT, ({ announcements }) => announcements.all()],
  [Engagement_Type.AVAILABILITY, ({ availabilities }) => availabilities.all()],
  [Engagement_Type.COMMENT, ({ comments }) => comments.all()],
  [Engagement_Type.LIKE, ({ likes }) => likes.all()],
  [Engagement_Type.MESSAGE, ({ messages }) => messages.all()],
  [Engagement_Type.WELLNESS, ({ journalResponses }) => journalResponses.all()],
  [
    Engagement_Type.WORKOUT,
    ({ workouts }) => workouts.all().map(({ uid, timestamp }) => ({ uid, createdAt: timestamp })),
  ],
]

const week = 7 * 24 * 60 * 60 * 1000

/** How much members do in the app, counted in weeks from the start that is asked for. */
export const engagements = service(Engagements, ({ tables }) => ({
  listEngagements({ groupId, start, end, userIds }, caller) {
    requireRole(tables, caller, groupId)
    const from = start ? timestampMs(start) : 0
    const to = end ? timestampMs(end) : 0
    if (to < from || to - from > 60 * week)
      throw refuse('Please ask for a period of up to a year.', Code.InvalidArgument)
    const weeks = Array.from({ length: Math.ceil((to - from) / week) }, (_, index) => from + index * week)

    /** A row for every week with all kinds together, and one for each kind that there was. */
    function rowsOf(uids: ReadonlySet<number | undefined>, uid?: number) {
      const { firstName, lastName, image: userImage } = tables.users.get(uid ?? 0) ?? {}
      const timesOf = (deeds: readonly Deed[]) =>
        deeds
          .filter((deed) => uids.has(deed.uid))
          .map(({ createdAt }) => (createdAt ? timestampMs(createdAt) : 0))
          .filter((time) => time >= from && time <= to)
      const counted = (engagementType: Engagement_Type, times: readonly number[]) =>
        weeks.map((begin) => ({
          uid,
          firstName,
          lastName,
          userImage,
          groupId,
          weekCreatedAt: timestampFromMs(begin),
          engagementType,
          engagementCount: times.filter((time) => time >= begin && time < begin + week).length,
        }))
      const times = kinds.map(([kind, deeds]) => [kind, timesOf(deeds(tables))] as const)
      const all = times.flatMap(([, each]) => each)
      if (all.length === 0) return []
      return [
        ...counted(Engagement_Type.ALL, all),
        ...times.flatMap(([kind, each]) => counted(kind, each).filter((row) => row.engagementCount > 0)),
      ]
    }

    const members = membersOf(tables, groupId)
    return {
      groupEngagements: rowsOf(members),
      userEngagements: userIds
        .filter((uid) => members.has(uid))
        .flatMap((uid) => rowsOf(new Set([uid]), uid)),
    }
  },
}))

import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Announcement_Type } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Engagement_Type, Engagements } from '../../protocol/gen/halvex/app/v3/engagements_pb'
import { Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { dateIn } from '../../src/lib/dateIn'
import { week } from '../../src/lib/spans'
import { timeOf } from '../dates'
import { isCoach, membersOf, refuse, requireRole } from '../rights'
import { service } from '../service'
import type { Tables } from '../tables'

const { ALL, ANNOUNCEMENT, AVAILABILITY, COMMENT, LIKE, MESSAGE, WELLNESS, WORKOUT } = Engagement_Type

interface Deed {
  readonly timezone?: string
  readonly createdAt?: Timestamp
}

/** Somebody's deeds that count as taking part in a team, by their kind. */
function deedsOf(
  tables: Tables,
  uid: number,
  groupId: number | undefined,
): readonly (readonly [Engagement_Type, readonly Deed[]])[] {
  const { announcements, calendarEntries, chats, comments, groupWorkouts, messages } = tables
  const isTeams = (record: { readonly groupId?: number } | undefined) => record?.groupId === groupId
  const isPost = (id = 0) => isTeams(announcements.get(id))
  const isSaid = (chatId = 0) => isTeams(chats.get(chatId))
  // An older store may have likes of other kinds.
  const isLiked: Readonly<Partial<Record<Like_Type, (id: number) => boolean>>> = {
    [Like_Type.ANNOUNCEMENT]: isPost,
    [Like_Type.COMMENT]: (id) => isPost(comments.get(id)?.announcementId),
    [Like_Type.MESSAGE]: (id) => isSaid(messages.get(id)?.chatId),
  }
  return [
    // The post of a workout is no deed of its own.
    [
      ANNOUNCEMENT,
      announcements.by('uid', uid).filter((post) => isTeams(post) && post.type !== Announcement_Type.WORKOUT),
    ],
    [
      AVAILABILITY,
      tables.availabilities
        .by('uid', uid)
        .filter(({ calendarId = 0 }) => isTeams(calendarEntries.get(calendarId))),
    ],
    [COMMENT, comments.by('uid', uid).filter(({ announcementId }) => isPost(announcementId))],
    [
      LIKE,
      tables.likes
        .by('uid', uid)
        .filter(({ type = Like_Type.ANNOUNCEMENT, parentId = 0 }) => isLiked[type]?.(parentId)),
    ],
    [MESSAGE, messages.by('uid', uid).filter(({ chatId, infoType }) => !infoType && isSaid(chatId))],
    [WELLNESS, tables.journalResponses.by('uid', uid).filter(isTeams)],
    [
      WORKOUT,
      tables.workouts
        .by('uid', uid)
        .filter(({ id }) => groupWorkouts.by('workoutId', id).some(isTeams))
        .map(({ timestamp, timezone }) => ({ createdAt: timestamp, timezone })),
    ],
  ]
}

/** The day of a deed as its midnight in UTC, as weeks begin. Of messages, for instance, nobody knows the time zone. */
const dayOf = ({ timezone = 'UTC', createdAt }: Deed): number =>
  Date.parse(dateIn(timezone, timeOf(createdAt)))

/** How much members do in a team, counted in weeks from the start that is asked for; without names, all together. */
export const engagements = service(Engagements, ({ tables }) => ({
  listEngagements({ groupId, start, end, userIds }, caller) {
    const { role } = requireRole(tables, caller, groupId)
    const [from, to] = [timeOf(start), timeOf(end)]
    if (to < from || to - from > 60 * week)
      throw refuse('Please ask for a period of up to a year.', Code.InvalidArgument)
    // The last day counts as well, also where it begins a week.
    const length = Math.floor((to - from) / week) + 1
    const weeks = Array.from({ length }, (_, index) => from + index * week)

    /** A row for every week with all kinds together, and one for each kind that there was. */
    function rowsOf(uids: readonly number[], uid?: number) {
      const counts = new Map<Engagement_Type, number[]>()
      const add = (type: Engagement_Type, index: number) => {
        const perWeek = counts.get(type) ?? weeks.map(() => 0)
        counts.set(type, perWeek.with(index, (perWeek[index] ?? 0) + 1))
      }
      for (const [type, deeds] of uids.flatMap((one) => deedsOf(tables, one, groupId))) {
        for (const time of deeds.map(dayOf)) {
          if (time < from || time > to) continue
          add(ALL, Math.floor((time - from) / week))
          add(type, Math.floor((time - from) / week))
        }
      }
      const { firstName, lastName, image: userImage } = tables.users.get(uid ?? 0) ?? {}
      return [...counts].flatMap(([engagementType, perWeek]) =>
        weeks
          .map((begin, index) => ({
            uid,
            firstName,
            lastName,
            userImage,
            groupId,
            weekCreatedAt: timestampFromMs(begin),
            engagementType,
            engagementCount: perWeek[index] ?? 0,
          }))
          .filter((row) => row.engagementCount > 0 || engagementType === ALL),
      )
    }

    const members = membersOf(tables, groupId)
    const isShown = (uid: number) => members.has(uid) && (uid === caller.uid || isCoach(role))
    return {
      groupEngagements: userIds.length > 0 ? [] : rowsOf([...members]),
      userEngagements: userIds.filter(isShown).flatMap((uid) => rowsOf([uid], uid)),
    }
  },
}))

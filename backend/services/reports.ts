import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { type Report, Report_Type, ReportSchema, Reports } from '../../protocol/gen/halvex/app/v3/reports_pb'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { notify } from '../notify'
import { personName } from '../people'
import { isCoach, membershipIn, membershipsIn, membershipsOf, refuse } from '../rights'
import { service } from '../service'
import { shownPost } from '../shown'
import type { Tables } from '../tables'

interface Reported {
  readonly uid?: number | undefined
  /** The team in which it stands; people and workouts stand in all of theirs. */
  readonly groupId?: number | undefined
  /** The post that it is, or stands below. */
  readonly announcementId?: number | undefined
}

/** What a report is about, by its kind; nothing when it is gone. */
const find: Readonly<Record<Report_Type, (tables: Tables, id: number) => Reported | undefined>> = {
  [Report_Type.NOT_SET]: () => undefined,
  [Report_Type.USER]: ({ users }, id) => users.get(id),
  [Report_Type.WORKOUT]: ({ workouts }, id) => {
    const workout = workouts.get(id)
    return workout && { uid: workout.uid }
  },
  [Report_Type.ANNOUNCEMENT]: (tables, id) => {
    const post = shownPost(tables, id)
    return post && { uid: post.uid, groupId: post.groupId, announcementId: id }
  },
  [Report_Type.COMMENT]: (tables, id) => {
    const { uid, announcementId } = tables.comments.get(id) ?? {}
    const post = shownPost(tables, announcementId)
    return post && { uid, groupId: post.groupId, announcementId }
  },
  [Report_Type.MESSAGE]: ({ chats, messages }, id) => {
    const message = messages.get(id)
    return message && { uid: message.uid, groupId: chats.get(message.chatId ?? 0)?.groupId }
  },
}

/** Members tell their coaches of what offends them. It is hidden from whoever reported it. */
export const reports = service(Reports, (backend) => {
  const { tables } = backend
  const { reports: stored } = tables
  return {
    createReport({ type = Report_Type.NOT_SET, reportedId = 0, reason, image }, caller) {
      const reported = find[type]?.(tables, reportedId)
      const teams = reported ? teamsOfBoth(tables, caller.uid, reported) : []
      // Nobody learns whether something exists that they can't see.
      if (!reported || teams.length === 0) throw refuse('This no longer exists.', Code.NotFound)
      const id = stored.nextId()
      const time = timestampFromMs(now())
      const report = create(ReportSchema, {
        id,
        type,
        reportedId,
        uid: caller.uid,
        reason,
        image,
        reviewed: false,
        remove: false,
        createdAt: time,
        updatedAt: time,
      })
      stored.put(id, report)
      for (const groupId of teams) tellCoaches(backend, report, reported, groupId)
      return report
    },

    listReports: (_, caller) => ({ reports: stored.all().filter(({ uid }) => uid === caller.uid) }),
  }
})

/** The teams in which somebody can see what was reported. */
const teamsOfBoth = (tables: Tables, uid: number, { uid: owner, groupId }: Reported): number[] =>
  membershipsOf(tables, uid)
    .map(({ parentId = 0 }) => parentId)
    .filter((team) => (groupId === undefined ? membershipIn(tables, owner, team) : team === groupId))

const names: Readonly<Record<Report_Type, string>> = {
  [Report_Type.NOT_SET]: 'something',
  [Report_Type.COMMENT]: 'a comment',
  [Report_Type.USER]: 'the profile',
  [Report_Type.WORKOUT]: 'a workout',
  [Report_Type.ANNOUNCEMENT]: 'a post',
  [Report_Type.MESSAGE]: 'a message',
}

function tellCoaches(backend: Backend, report: Report, reported: Reported, groupId: number) {
  const { id: reportId, type = Report_Type.NOT_SET, reportedId, uid, reason, image } = report
  const { uid: reportedUid, announcementId } = reported
  const about = (kind: Report_Type) => (type === kind ? reportedId : undefined)
  const coaches = membershipsIn(backend.tables, groupId)
    .filter(({ role }) => isCoach(role))
    .map(({ uid = 0 }) => uid)
  const others = coaches.filter((coach) => coach !== reportedUid)
  // Where nobody else coaches, whom it concerns hears of it: no report goes unheard.
  notify(backend, others.length > 0 ? others : coaches, {
    type: Notification_Type.REPORT,
    groupId,
    senderId: uid,
    parentId: reportedId,
    body: `Reported ${names[type]} of ${personName(backend.tables, reportedUid)}: ${reason}`,
    imageUrl: image,
    data: {
      case: 'report',
      value: {
        reportId,
        type,
        reportedUid,
        announcementId,
        workoutId: about(Report_Type.WORKOUT),
        commentId: about(Report_Type.COMMENT),
        messageId: about(Report_Type.MESSAGE),
      },
    },
  })
}

import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { type Report, Report_Type, ReportSchema, Reports } from '../../protocol/gen/halvex/app/v3/reports_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { isImagePath } from '../../src/lib/links'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { takesPart } from '../chats'
import { notify } from '../notify'
import { personName } from '../people'
import { isCoach, membershipIn, membershipsIn, membershipsOf, refuse } from '../rights'
import { service } from '../service'
import { readersOf, shownPost } from '../shown'
import type { Tables } from '../tables'
import { teamsOf, visibleWorkouts } from '../training/sharing'

/** A text, and whom it names by their place among these. */
type Words = readonly [text: string | undefined, mentions?: readonly number[]]

/** What was said or shown, as the coaches hear of it: they may not be in its chat, and its author may delete it. */
interface Content {
  readonly words?: readonly Words[]
  readonly pictures?: readonly (string | undefined)[]
}

interface Reported extends Content {
  readonly uid?: number | undefined
  /** The teams in which it stands. */
  readonly groupIds: readonly (number | undefined)[]
  /** The post that it is, or stands below. */
  readonly announcementId?: number | undefined
}

const teamsWith = (tables: Tables, uid: number | undefined) =>
  membershipsOf(tables, uid).map(({ parentId }) => parentId)

/** With what somebody said of it who only wrote it down: both stand on its card. */
const contentOf = ({ name, notes, mentions, images, remark }: Workout): Content => ({
  words: [[name], [notes, mentions], [remark?.notes, remark?.mentions]],
  pictures: [...images, ...(remark?.images ?? [])],
})

function reportedPost(tables: Tables, viewer: number, id: number | undefined) {
  const post = shownPost(tables, id)
  if (!post || !readersOf(tables, post.groupId).has(viewer)) return undefined
  const { uid, groupId, message, details, mentions, content } = post
  const place = { uid, groupIds: [groupId], announcementId: id }
  if (content.case === 'workout') {
    const share = tables.groupWorkouts.get(content.value.groupWorkoutId ?? 0)
    const workout = tables.workouts.get(share?.workoutId ?? 0)
    return { ...place, ...(workout && contentOf(workout)) }
  }
  return {
    ...place,
    words: [message, details].map((text): Words => [text, mentions]),
    pictures: content.case === 'plain' ? content.value.images : [],
  }
}

/** Finds what a report is about, by its kind: nothing when it is gone, or isn't shown to whoever reports it. */
const find: Readonly<
  Record<Report_Type, (tables: Tables, viewer: number, id: number) => Reported | undefined>
> = {
  [Report_Type.NOT_SET]: () => undefined,
  [Report_Type.USER]: (tables, _, uid) => ({ uid, groupIds: teamsWith(tables, uid) }),
  [Report_Type.WORKOUT](tables, viewer, id) {
    const workout = tables.workouts.get(id)
    if (!workout || !visibleWorkouts(tables, viewer)(workout)) return undefined
    const { uid } = workout
    const shownIn = teamsOf(tables, id)
    const groupIds = shownIn.length > 0 ? shownIn : teamsWith(tables, uid)
    return { uid, groupIds, ...contentOf(workout) }
  },
  [Report_Type.ANNOUNCEMENT]: reportedPost,
  [Report_Type.COMMENT](tables, viewer, id) {
    const comment = tables.comments.get(id)
    const post = comment && reportedPost(tables, viewer, comment.announcementId)
    if (!post) return undefined
    const { uid, text, mentions, image } = comment
    return { ...post, uid, words: [[text, mentions]], pictures: [image] }
  },
  [Report_Type.MESSAGE](tables, viewer, id) {
    const { uid, chatId = 0, text, mentions, media = [] } = tables.messages.get(id) ?? {}
    if (!takesPart(tables, viewer, chatId)) return undefined
    const groupIds = [tables.chats.get(chatId)?.groupId]
    return { uid, groupIds, words: [[text, mentions]], pictures: media.filter(isImagePath) }
  },
}

/** Members tell their coaches of what offends them. It is hidden from whoever reported it. */
export const reports = service(Reports, (backend) => {
  const { tables } = backend
  const { reports: stored } = tables
  return {
    createReport({ type = Report_Type.NOT_SET, reportedId = 0, reason, image }, caller) {
      const reported = find[type]?.(tables, caller.uid, reportedId)
      const teams = teamsWith(tables, caller.uid).filter((team) => reported?.groupIds.includes(team))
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

const names: Readonly<Record<Report_Type, string>> = {
  [Report_Type.NOT_SET]: 'Something',
  [Report_Type.COMMENT]: 'A comment',
  [Report_Type.USER]: 'The profile',
  [Report_Type.WORKOUT]: 'A workout',
  [Report_Type.ANNOUNCEMENT]: 'A post',
  [Report_Type.MESSAGE]: 'A message',
}

/** A notification has room for the reason, too. */
const longestQuote = 600

/** What was said, in quotes and with the names of who is mentioned. */
function quoted(tables: Tables, { words = [] }: Content, groupId: number | undefined): string {
  const nameOf = (uid: number | undefined) =>
    membershipIn(tables, uid ?? 0, groupId) ? `@${personName(tables, uid)}` : ''
  const text = words
    .map(([text = '', mentions = []]) =>
      text.replace(/\\\{(\d+)\}/g, (_, index) => nameOf(mentions[Number(index)])).trim(),
    )
    .filter(Boolean)
    .join(' – ')
  return text && `, “${text.length > longestQuote ? `${text.slice(0, longestQuote)}…` : text}”`
}

function tellCoaches(backend: Backend, report: Report, reported: Reported, groupId: number | undefined) {
  const { tables } = backend
  const { id: reportId, type = Report_Type.NOT_SET, reportedId, uid, reason, image } = report
  const { uid: reportedUid, announcementId, pictures = [] } = reported
  const what = `${names[type]} of ${personName(tables, reportedUid, groupId)}${quoted(tables, reported, groupId)}`
  const end = /[.!?…]”$/.test(what) ? '' : '.'
  // Whoever gives no reason sends a dash.
  const reporter = personName(tables, uid)
  const about = (kind: Report_Type) => (type === kind ? reportedId : undefined)
  const coaches = membershipsIn(tables, groupId)
    .filter(({ role }) => isCoach(role))
    .map(({ uid = 0 }) => uid)
  const others = coaches.filter((coach) => coach !== reportedUid)
  // Where nobody else coaches, whom it concerns hears of it: no report goes unheard.
  notify(backend, others.length > 0 ? others : coaches, {
    type: Notification_Type.REPORT,
    groupId,
    senderId: uid,
    parentId: reportedId,
    title: 'Offensive Content Reported',
    body: `${what}${end} ${reason === '-' ? `Reported by ${reporter}` : `${reporter} says: ${reason}`}`,
    imageUrl: image || pictures.find(Boolean),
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

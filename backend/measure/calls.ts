import { type DescMessage, type DescMethodUnary, type MessageInitShape, toBinary } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createRouterTransport } from '@connectrpc/connect'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Availabilities } from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntries } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Campaigns } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { Engagements } from '../../protocol/gen/halvex/app/v3/engagements_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { JournalQuestions } from '../../protocol/gen/halvex/app/v3/journal_questions_pb'
import { JournalResponses } from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Like_Type, Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Lineups } from '../../protocol/gen/halvex/app/v3/lineups_pb'
import { LoadManagement } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import { Memberships } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { Notifications } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { PaceManagements } from '../../protocol/gen/halvex/app/v3/pace_managements_pb'
import { Streaks } from '../../protocol/gen/halvex/app/v3/streaks_pb'
import { Users } from '../../protocol/gen/halvex/app/v3/users_pb'
import { ListWorkoutSummariesRequest_Time, Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { routesOf } from '../services'

const groupId = 1
const inDays = (days: number) => timestampFromMs(now() + days * day)

/** What somebody does in a day, and the records of the team that it is about. */
const callsOf = ({ tables }: Backend, uid: number) => {
  const post = tables.announcements.by('groupId', groupId).findLast((one) => one.uid !== uid)
  const chatId = tables.chats.by('groupId', groupId)[0]?.id
  const events = tables.calendarEntries.by('groupId', groupId).map(({ id = 0 }) => id)
  const crew = tables.memberships.by('parentId', groupId).map((one) => one.uid ?? 0)
  // The finished one has the most results.
  const campaignId = tables.campaigns.all()[0]?.id
  const squadId = tables.squads.by('groupId', groupId)[0]?.id
  const month = { startTime: inDays(-30), endTime: inDays(0) }
  return [
    call(Feed.method.getGroupFeed, { groupId }),
    call(Users.method.listUsers, { groupId }),
    call(Users.method.listUsers, { userIds: crew.slice(0, 20) }),
    call(Users.method.getUser, { uid, groupId }),
    call(Memberships.method.listMemberships, { userId: uid }),
    // Those on a board who are in sight.
    call(Memberships.method.listMemberships, { userIds: crew.slice(0, 50) }),
    call(PaceManagements.method.listPaceManagement, { owner: { case: 'groupId', value: groupId } }),
    call(Chats.method.listChats, { groupId }),
    call(Messages.method.listMessages, { chatId }),
    call(Notifications.method.listNotifications, { uid }),
    call(Notifications.method.getUnreadNotificationsCounters, {}),
    call(CalendarEntries.method.listCalendarEvents, { groupId }),
    call(Availabilities.method.listAvailability, { calendarIds: events.slice(-20) }),
    call(JournalQuestions.method.listUnansweredJournalQuestions, { userId: uid }),
    call(JournalResponses.method.listJournalResponses, {
      groupId,
      questionIds: [1, 2, 3, 4, 5],
      userId: uid,
      ...month,
    }),
    call(JournalResponses.method.listJournalResponsesSummary, {
      groupId,
      questionIds: [1],
      ...month,
    }),
    call(Campaigns.method.getActiveAndAdjacentCampaigns, { groupId }),
    call(Campaigns.method.getUserPoints, { id: campaignId, uid }),
    call(Campaigns.method.getSquadsPoints, { campaignId, groupId }),
    call(Campaigns.method.getSquadLeaderboard, { campaignId, squadId }),
    call(Campaigns.method.globalRank, { campaignId, userId: uid }),
    call(Campaigns.method.getCampaignShoutOuts, { id: campaignId, groupId }),
    call(Campaigns.method.getCampaignWorkoutsActivityCount, { id: campaignId, groupId }),
    call(Workouts.method.listWorkoutSummaries, {
      groupId,
      campaignId,
      time: ListWorkoutSummariesRequest_Time.CAMPAIGN,
    }),
    call(Streaks.method.listStreaks, { timezone: 'UTC' }),
    call(Lineups.method.listLineups, { groupId }),
    call(Workouts.method.listWorkoutSummaries, { groupId, ...month }),
    call(Workouts.method.getWorkoutBenchmarks, { groupId, userId: uid }),
    call(Workouts.method.listGroupBenchmarks, { groupId }),
    call(Engagements.method.listEngagements, {
      groupId,
      userIds: [uid],
      start: inDays(-30),
      end: inDays(0),
    }),
    call(LoadManagement.method.listLoadManagementEntries, {
      groupId,
      userIds: [uid],
      start: inDays(-30),
      end: inDays(0),
    }),
    call(JournalResponses.method.createJournalResponse, {
      groupId,
      questionId: 1,
      response: 1,
      timezone: 'UTC',
    }),
    call(Likes.method.createLike, { parentId: post?.id, type: Like_Type.ANNOUNCEMENT }),
    call(Announcements.method.createAnnouncement, {
      groupId,
      message: 'Boats out at six',
      timestamp: inDays(0),
      content: { case: 'plain', value: {} },
    }),
    call(Messages.method.createMessage, { chatId, text: 'On my way' }),
    call(CalendarEntries.method.createCalendarEntry, {
      groupId,
      title: 'Practice',
      start: inDays(1),
      end: inDays(1.05),
    }),
  ]
}

export interface Measured {
  readonly name: string
  readonly milliseconds: number
  readonly kilobytes: number
}

/** How long the team's founder waits for the answer of each call, without a network, and how large it is. */
export async function measureCalls(backend: Backend): Promise<readonly Measured[]> {
  const uid = 1
  const transport = createRouterTransport(routesOf(backend))
  const headers = {
    authorization: `Bearer ${backend.tokens.sign({ sub: backend.tables.users.get(uid)?.firebaseUid ?? '' })}`,
  }
  const measured: Measured[] = []
  for (const { method, request } of callsOf(backend, uid)) {
    const times: number[] = []
    let size = 0
    for (let run = 0; run < 5; run++) {
      const start = performance.now()
      const { message } = await transport.unary(method, undefined, undefined, headers, request)
      times.push(performance.now() - start)
      size = toBinary(method.output, message).length
    }
    const median = times.sort((one, other) => one - other)[2] ?? 0
    measured.push({ name: method.name, milliseconds: median, kilobytes: size / 1000 })
  }
  return measured
}

const call = <In extends DescMessage>(method: DescMethodUnary<In>, request: MessageInitShape<In>) => ({
  method: method as DescMethodUnary,
  request: request as MessageInitShape<DescMessage>,
})

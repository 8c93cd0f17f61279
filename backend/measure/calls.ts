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
import { isCoach, membershipsIn } from '../rights'
import { routesOf } from '../services'

const groupId = 1
const inDays = (days: number) => timestampFromMs(now() + days * day)

/** The calls that the app makes for somebody in a day, about records of their team. */
const callsOf = ({ tables }: Backend, uid: number) => {
  const post = middle(tables.announcements.by('groupId', groupId).filter((one) => one.uid !== uid))
  const chatId = tables.chats.by('groupId', groupId)[0]?.id
  const events = tables.calendarEntries.by('groupId', groupId).map(({ id = 0 }) => id)
  const crew = tables.memberships.by('parentId', groupId).map((one) => one.uid ?? 0)
  const some = crew.slice(crew.length >> 1)
  // The finished one has the most results.
  const campaignId = tables.campaigns.all()[0]?.id
  const squadId = tables.squads.by('groupId', groupId)[0]?.id
  const month = { startTime: inDays(-30), endTime: inDays(0) }
  return [
    lookup(Feed.method.getGroupFeed, { groupId }),
    overview(Users.method.listUsers, { groupId }),
    lookup(Users.method.listUsers, { userIds: some.slice(0, 20) }),
    lookup(Users.method.getUser, { uid, groupId }),
    lookup(Memberships.method.listMemberships, { userId: uid }),
    // The people in sight on a board.
    lookup(Memberships.method.listMemberships, { userIds: some.slice(0, 50) }),
    overview(PaceManagements.method.listPaceManagement, { owner: { case: 'groupId', value: groupId } }),
    lookup(Chats.method.listChats, { groupId }),
    lookup(Messages.method.listMessages, { chatId }),
    lookup(Notifications.method.listNotifications, { uid }),
    lookup(Notifications.method.getUnreadNotificationsCounters, {}),
    lookup(CalendarEntries.method.listCalendarEvents, { groupId }),
    overview(Availabilities.method.listAvailability, { calendarIds: events.slice(-20) }),
    lookup(JournalQuestions.method.listUnansweredJournalQuestions, { userId: uid }),
    lookup(JournalResponses.method.listJournalResponses, {
      groupId,
      questionIds: [1, 2, 3, 4, 5],
      userId: uid,
      ...month,
    }),
    overview(JournalResponses.method.listJournalResponsesSummary, {
      groupId,
      questionIds: [1],
      ...month,
    }),
    lookup(Campaigns.method.getActiveAndAdjacentCampaigns, { groupId }),
    lookup(Campaigns.method.getUserPoints, { id: campaignId, uid }),
    overview(Campaigns.method.getSquadsPoints, { campaignId, groupId }),
    overview(Campaigns.method.getSquadLeaderboard, { campaignId, squadId }),
    overview(Campaigns.method.globalRank, { campaignId, userId: uid }),
    overview(Campaigns.method.getCampaignShoutOuts, { id: campaignId, groupId }),
    overview(Campaigns.method.getCampaignWorkoutsActivityCount, { id: campaignId, groupId }),
    overview(Workouts.method.listWorkoutSummaries, {
      groupId,
      campaignId,
      time: ListWorkoutSummariesRequest_Time.CAMPAIGN,
    }),
    lookup(Streaks.method.listStreaks, { timezone: 'UTC' }),
    lookup(Lineups.method.listLineups, { groupId }),
    overview(Workouts.method.listWorkoutSummaries, { groupId, ...month }),
    overview(Workouts.method.getWorkoutBenchmarks, { groupId, userId: uid }),
    overview(Workouts.method.listGroupBenchmarks, { groupId }),
    lookup(Engagements.method.listEngagements, {
      groupId,
      userIds: [uid],
      start: inDays(-30),
      end: inDays(0),
    }),
    overview(LoadManagement.method.listLoadManagementEntries, {
      groupId,
      userIds: [uid],
      start: inDays(-30),
      end: inDays(0),
    }),
    overview(JournalResponses.method.createJournalResponse, {
      groupId,
      questionId: 1,
      response: 1,
      timezone: 'UTC',
    }),
    lookup(Likes.method.createLike, { parentId: post?.id, type: Like_Type.ANNOUNCEMENT }),
    overview(Announcements.method.createAnnouncement, {
      groupId,
      message: 'Boats out at six',
      timestamp: inDays(0),
      content: { case: 'plain', value: {} },
    }),
    overview(Messages.method.createMessage, { chatId, text: 'On my way' }),
    overview(CalendarEntries.method.createCalendarEntry, {
      groupId,
      title: 'Practice',
      start: inDays(1),
      end: inDays(1.05),
    }),
  ]
}

interface Measured {
  readonly name: string
  readonly isLookup: boolean
  /** The first time after a start, when most records are still on the disk. */
  readonly first: number
  /** From then on, in milliseconds. */
  readonly usual: number
  readonly kilobytes: number
}

/** Measured are records in the middle: those at the beginning of a table are found at once, also by a search. */
const middle = <Item>(items: readonly Item[]) => items[items.length >> 1]

/** How long a coach waits for the answer of each call, without a network, and how large it is. */
export async function measureCalls(backend: Backend): Promise<readonly Measured[]> {
  const { tables, tokens } = backend
  const coaches = membershipsIn(tables, groupId).filter(({ role }) => isCoach(role))
  const uid = middle(coaches)?.uid ?? 0
  const transport = createRouterTransport(routesOf(backend))
  const headers = {
    authorization: `Bearer ${tokens.sign({ sub: tables.users.get(uid)?.firebaseUid ?? '' })}`,
  }
  const measured: Measured[] = []
  for (const { method, request, isLookup } of callsOf(backend, uid)) {
    const times: number[] = []
    let size = 0
    const begin = performance.now()
    while (times.length < 20 || performance.now() < begin + 200) {
      const start = performance.now()
      const { message } = await transport.unary(method, undefined, undefined, headers, request)
      times.push(performance.now() - start)
      size = toBinary(method.output, message).length
    }
    const [first = 0, ...others] = times
    // The quickest call counts: whatever else the machine does only adds to it.
    measured.push({ name: method.name, isLookup, first, usual: Math.min(...others), kilobytes: size / 1000 })
  }
  return measured
}

type Call = <In extends DescMessage>(
  method: DescMethodUnary<In>,
  request: MessageInitShape<In>,
) => {
  readonly method: DescMethodUnary
  readonly request: MessageInitShape<DescMessage>
  readonly isLookup: boolean
}

/** Concerns a few records, and takes no longer in a large team. */
const lookup: Call = (method, request) => ({ method: method as DescMethodUnary, request, isLookup: true })

/** Needs to know what the whole team did, or tells all of it. */
const overview: Call = (method, request) => ({ ...lookup(method, request), isLookup: false })

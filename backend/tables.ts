import { AnnouncementSchema } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { AvailabilitySchema } from '../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntrySchema } from '../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { CampaignSchema } from '../protocol/gen/halvex/app/v3/campaigns_pb'
import { ChatSchema } from '../protocol/gen/halvex/app/v3/chats_pb'
import { CommentSchema } from '../protocol/gen/halvex/app/v3/comments_pb'
import { GroupSchema } from '../protocol/gen/halvex/app/v3/groups_pb'
import { JournalResponseSchema } from '../protocol/gen/halvex/app/v3/journal_responses_pb'
import { ConsentSchema } from '../protocol/gen/halvex/app/v3/legal_pb'
import { LikeSchema } from '../protocol/gen/halvex/app/v3/likes_pb'
import { LineupSchema } from '../protocol/gen/halvex/app/v3/lineups_pb'
import { MembershipSchema } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { MessageSchema } from '../protocol/gen/halvex/app/v3/messages_pb'
import { NoteSchema } from '../protocol/gen/halvex/app/v3/notes_pb'
import { NotificationTokenSchema } from '../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { NotificationSchema } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { ReportSchema } from '../protocol/gen/halvex/app/v3/reports_pb'
import { SquadSchema } from '../protocol/gen/halvex/app/v3/squads_pb'
import { TaskSchema } from '../protocol/gen/halvex/app/v3/tasks_pb'
import { UserSchema } from '../protocol/gen/halvex/app/v3/users_pb'
import {
  GroupWorkoutSchema,
  WorkoutSchema,
  WorkoutSpecSchema,
} from '../protocol/gen/halvex/app/v3/workout_records_pb'
import type { CalendarDate } from '../src/lib/dates'
import type { Data } from './data/data'

/** The deeds of somebody for a campaign, and the points that these earned. */
export interface Deeds {
  readonly workoutPoints: number
  readonly checkinPoints: number
  readonly likePoints: number
  readonly commentPoints: number
  readonly likes: number
  readonly comments: number
  readonly workouts: number
  /** Seconds and meters of training. */
  readonly activeTime: number
  readonly distance: number
}

export interface CampaignDay extends Deeds {
  readonly uid: number
  readonly date: CalendarDate
}

/** Somebody's part in a campaign. */
export interface Participation {
  readonly campaignId: number
  readonly uid: number
  readonly days: readonly CampaignDay[]
  /** The sum of all days: large teams are compared by it. */
  readonly total: Deeds
}

interface LeftAs {
  readonly uid: number
  readonly firstName: string | undefined
  readonly lastName: string | undefined
  readonly image: string | undefined
}

export type Tables = ReturnType<typeof createTables>

/** The tables that more than one service reads. One that only one service knows is opened in that service. */
export const createTables = (data: Data) => ({
  users: data.messages('users', UserSchema, ['firebaseUid']),
  announcements: data.messages(
    'announcements',
    AnnouncementSchema,
    ['groupId', 'uid'],
    ['timestamp', 'createdAt'],
  ),
  availabilities: data.messages('availabilities', AvailabilitySchema, ['calendarId', 'uid']),
  calendarEntries: data.messages('calendarEntries', CalendarEntrySchema, [
    'groupId',
    'parentId',
    'workoutSpecId',
  ]),
  campaigns: data.messages('campaigns', CampaignSchema),
  participations: data.values<Participation, 'campaignId' | 'uid'>('participations', ['campaignId', 'uid']),
  chats: data.messages('chats', ChatSchema, ['groupId']),
  comments: data.messages('comments', CommentSchema, ['announcementId', 'uid']),
  consents: data.messages('consents', ConsentSchema, ['uid']),
  groups: data.messages('groups', GroupSchema),
  /** Name and picture of those who have left a team, as they were then: it goes on showing these. */
  leftAs: data.values<LeftAs, 'uid'>('leftAs', ['uid']),
  groupWorkouts: data.messages('groupWorkouts', GroupWorkoutSchema, ['groupId', 'workoutId', 'uid']),
  journalResponses: data.messages('journalResponses', JournalResponseSchema, ['uid']),
  likes: data.messages('likes', LikeSchema, ['parentId', 'uid']),
  lineups: data.messages('lineups', LineupSchema, ['groupId']),
  memberships: data.messages('memberships', MembershipSchema, ['uid', 'parentId']),
  messages: data.messages('messages', MessageSchema, ['chatId', 'uid']),
  notes: data.messages('notes', NoteSchema, ['uid']),
  notifications: data.messages('notifications', NotificationSchema, ['uid', 'parentId']),
  notificationTokens: data.messages('notificationTokens', NotificationTokenSchema, ['uid', 'token']),
  reports: data.messages('reports', ReportSchema, ['uid']),
  squads: data.messages('squads', SquadSchema, ['groupId']),
  /** Deleted ones, changed last when they were deleted: finished campaigns still show them. */
  formerSquads: data.messages('formerSquads', SquadSchema, ['groupId']),
  tasks: data.messages('tasks', TaskSchema, ['uid']),
  workoutSpecs: data.messages('workoutSpecs', WorkoutSpecSchema),
  workouts: data.messages('workouts', WorkoutSchema, ['uid', 'parentId', 'calendarId', 'campaignId']),
})

import type { AnnouncementsState } from '../features/announcements/announcementsSlice'
import type { AuthState } from '../features/auth/authSlice'
import type { AvailabilitiesState } from '../features/calendar/availabilitiesSlice'
import type { CalendarState } from '../features/calendar/calendarSlice'
import type { CampaignState } from '../features/campaign/campaignSlice'
import type { ChatsState } from '../features/chats/chatsSlice'
import type { MessagesState } from '../features/chats/messagesSlice'
import type { CommentsState } from '../features/comments/commentsSlice'
import type { EngagementsState } from '../features/engagements/engagementsSlice'
import type { AttendanceState } from '../features/events/attendanceSlice'
import type { EventResultsState } from '../features/events/results/eventResultsSlice'
import type { FeedsState } from '../features/feed/feedSlice'
import type { FilesState } from '../features/files/filesSlice'
import type { OperationsState } from '../features/files/queueSlice'
import type { GroupsState } from '../features/groups/groupsSlice'
import type { NavigationState } from '../features/home/home'
import type { IntegrationAuthInfo } from '../features/integrations/integrationsSlice'
import type { JournalState } from '../features/journal/journalsSlice'
import type { LikesState } from '../features/likes/likesSlice'
import type { LineupsState } from '../features/lineups/lineupsSlice'
import type { LinksState } from '../features/links/linksSlice'
import type { MembershipsState } from '../features/memberships/membershipsSlice'
import type { NotesState } from '../features/notes/notesSlice'
import type { NotificationsState } from '../features/notifications/notificationsSlice'
import type { ReportsState } from '../features/reports/reportsSlice'
import type { SquadsState } from '../features/squads/squadsSlice'
import type { StreaksState } from '../features/streaks/streaksSlice'
import type { SummariesState } from '../features/summaries/summariesSlice'
import type { TasksState } from '../features/tasks/tasksSlice'
import type { WorkoutsState } from '../features/workouts/workoutsSlice'
import type { FailedActions, PendingActions } from '../store/pending'

/** All that the app remembers while it runs: one slice per feature. */
export interface AppState {
  readonly announcements: AnnouncementsState
  readonly attendance: AttendanceState
  readonly auth: AuthState
  readonly availabilities: AvailabilitiesState
  readonly calendar: CalendarState
  readonly campaign: CampaignState
  readonly chats: ChatsState
  readonly comments: CommentsState
  readonly engagements: EngagementsState
  readonly eventResults: EventResultsState
  readonly feeds: FeedsState
  readonly files: FilesState
  readonly groups: GroupsState
  readonly integrations: IntegrationAuthInfo
  readonly journal: JournalState
  readonly likes: LikesState
  readonly lineups: LineupsState
  readonly links: LinksState
  readonly memberships: MembershipsState
  readonly messages: MessagesState
  readonly navigation: NavigationState
  readonly notes: NotesState
  readonly notifications: NotificationsState
  readonly operations: OperationsState
  readonly reports: ReportsState
  readonly squads: SquadsState
  readonly streaks: StreaksState
  readonly summaries: SummariesState
  readonly tasks: TasksState
  readonly workouts: WorkoutsState
  readonly pendingActions: PendingActions
  readonly failedActions: FailedActions
  readonly needsUpdate: boolean
  readonly isConnected: boolean
}

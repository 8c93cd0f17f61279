/*
 * Bundles the reducers, the API services and the listeners of the member features into three
 * exports, one for each way a feature joins the store. The reducers are checked against `AppState`
 * with `satisfies`, so a key that the state lacks, or a reducer for another slice's state, fails
 * to compile while each reducer keeps its exact type. Because of `Partial`, a slice left out here
 * is not reported. The services come from a factory since they need a `Gateway`, whereas the
 * reducers and listeners are ready as soon as the module is evaluated.
 */
import type { ReducersMapObject } from '@reduxjs/toolkit'
import { createAnnouncementsApi } from '../features/announcements/announcementsApi'
import { announcementsReducer } from '../features/announcements/announcementsSlice'
import { createAvailabilitiesApi } from '../features/calendar/availabilitiesApi'
import { availabilitiesReducer } from '../features/calendar/availabilitiesSlice'
import { createCalendarApi } from '../features/calendar/calendarApi'
import { calendarListeners } from '../features/calendar/calendarListeners'
import { calendarReducer } from '../features/calendar/calendarSlice'
import { createCampaignApi } from '../features/campaign/campaignApi'
import { campaignListeners } from '../features/campaign/campaignListeners'
import { campaignReducer } from '../features/campaign/campaignSlice'
import { createChatsApi } from '../features/chats/chatsApi'
import { chatsListeners } from '../features/chats/chatsListeners'
import { chatsReducer } from '../features/chats/chatsSlice'
import { createMessagesApi } from '../features/chats/messagesApi'
import { messagesReducer } from '../features/chats/messagesSlice'
import { createCommentsApi } from '../features/comments/commentsApi'
import { commentsReducer } from '../features/comments/commentsSlice'
import { createEngagementsApi } from '../features/engagements/engagementsApi'
import { engagementsReducer } from '../features/engagements/engagementsSlice'
import { attendanceReducer } from '../features/events/attendanceSlice'
import { eventResultsReducer } from '../features/events/results/eventResultsSlice'
import { createFeedApi } from '../features/feed/feedApi'
import { feedListeners } from '../features/feed/feedListeners'
import { feedsReducer } from '../features/feed/feedSlice'
import { operationsReducer } from '../features/files/queueSlice'
import { createIntegrationsApi } from '../features/integrations/integrationsApi'
import { integrationsListeners } from '../features/integrations/integrationsListeners'
import { integrationsReducer } from '../features/integrations/integrationsSlice'
import { createJournalsApi } from '../features/journal/journalsApi'
import { journalsListeners } from '../features/journal/journalsListeners'
import { journalsReducer } from '../features/journal/journalsSlice'
import { createLikesApi } from '../features/likes/likesApi'
import { likesReducer } from '../features/likes/likesSlice'
import { createLineupsApi } from '../features/lineups/lineupsApi'
import { lineupsReducer } from '../features/lineups/lineupsSlice'
import { createNotesApi } from '../features/notes/notesApi'
import { notesReducer } from '../features/notes/notesSlice'
import { createNotificationsApi } from '../features/notifications/notificationsApi'
import { notificationsListeners } from '../features/notifications/notificationsListeners'
import { notificationsReducer } from '../features/notifications/notificationsSlice'
import { createNotificationTokensApi } from '../features/notifications/notificationTokensApi'
import { createReportsApi } from '../features/reports/reportsApi'
import { reportsListeners } from '../features/reports/reportsListeners'
import { reportsReducer } from '../features/reports/reportsSlice'
import { createSquadsApi } from '../features/squads/squadsApi'
import { squadsReducer } from '../features/squads/squadsSlice'
import { createStreaksApi } from '../features/streaks/streaksApi'
import { streaksListeners } from '../features/streaks/streaksListeners'
import { streaksReducer } from '../features/streaks/streaksSlice'
import { summariesListeners } from '../features/summaries/summariesListeners'
import { summariesReducer } from '../features/summaries/summariesSlice'
import { createTasksApi } from '../features/tasks/tasksApi'
import { tasksReducer } from '../features/tasks/tasksSlice'
import { createWorkoutsApi } from '../features/workouts/workoutsApi'
import { workoutsReducer } from '../features/workouts/workoutsSlice'
import type { Gateway } from '../gateway/gateway'
import type { Listeners } from '../store/listeners'
import type { AppState } from './state'

/**
 * What only people with an account use: most features. Its code comes beside the first calls after a sign-in and is
 * there before anybody counts as signed in, so a guest's first screen doesn't wait for it and members miss nothing.
 */
export const teamReducers = {
  announcements: announcementsReducer,
  attendance: attendanceReducer,
  availabilities: availabilitiesReducer,
  calendar: calendarReducer,
  campaign: campaignReducer,
  chats: chatsReducer,
  comments: commentsReducer,
  engagements: engagementsReducer,
  eventResults: eventResultsReducer,
  feeds: feedsReducer,
  integrations: integrationsReducer,
  journal: journalsReducer,
  likes: likesReducer,
  lineups: lineupsReducer,
  messages: messagesReducer,
  notes: notesReducer,
  notifications: notificationsReducer,
  operations: operationsReducer,
  reports: reportsReducer,
  squads: squadsReducer,
  streaks: streaksReducer,
  summaries: summariesReducer,
  tasks: tasksReducer,
  workouts: workoutsReducer,
} satisfies Partial<ReducersMapObject<AppState>>

/**
 * Each call builds a fresh set of services, and all of them in one set share the gateway passed
 * in. The return type is inferred, so adding, renaming or removing an entry changes what callers
 * can reach without any interface to edit. The keys don't always match those of `teamReducers`:
 * `campaigns`, `feed` and `journals` here stand beside `campaign`, `feeds` and `journal` there.
 * `notificationTokens` has no reducer above, while `attendance`, `eventResults`, `operations` and
 * `summaries` have a reducer but no service of their own here.
 */
export const createTeamServices = (gateway: Gateway) => ({
  announcements: createAnnouncementsApi(gateway),
  availabilities: createAvailabilitiesApi(gateway),
  calendar: createCalendarApi(gateway),
  campaigns: createCampaignApi(gateway),
  chats: createChatsApi(gateway),
  comments: createCommentsApi(gateway),
  engagements: createEngagementsApi(gateway),
  feed: createFeedApi(gateway),
  integrations: createIntegrationsApi(gateway),
  journals: createJournalsApi(gateway),
  likes: createLikesApi(gateway),
  lineups: createLineupsApi(gateway),
  messages: createMessagesApi(gateway),
  notes: createNotesApi(gateway),
  notifications: createNotificationsApi(gateway),
  notificationTokens: createNotificationTokensApi(gateway),
  reports: createReportsApi(gateway),
  squads: createSquadsApi(gateway),
  streaks: createStreaksApi(gateway),
  tasks: createTasksApi(gateway),
  workouts: createWorkoutsApi(gateway),
})

/**
 * Only features with listeners of their own stand here, so the list is shorter than the two maps
 * above: `tasks`, `likes` and `comments`, for example, have a reducer and a service but no entry.
 * `summaries` is the reverse case, with a reducer and listeners but no service. Unlike the
 * services, these are plain module values that take no gateway when they are collected. A new
 * feature's listeners must be added by hand, since nothing in the types ties this array to the
 * reducers or services and an omission compiles.
 */
export const teamListeners: readonly Listeners[] = [
  calendarListeners,
  campaignListeners,
  chatsListeners,
  feedListeners,
  integrationsListeners,
  journalsListeners,
  notificationsListeners,
  reportsListeners,
  streaksListeners,
  summariesListeners,
]

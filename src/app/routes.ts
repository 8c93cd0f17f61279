import { summariesRoutes } from '../features/analytics/summariesRoutes'
import { announcementsRoutes } from '../features/announcements/announcementsRoutes'
import { authRoutes } from '../features/auth/authRoutes'
import { calendarRoutes } from '../features/calendar/calendarRoutes'
import { campaignRoutes } from '../features/campaign/campaignRoutes'
import { chatsRoutes } from '../features/chats/chatsRoutes'
import { commentsRoutes } from '../features/comments/commentsRoutes'
import { eventsRoutes } from '../features/events/eventsRoutes'
import { feedRoutes } from '../features/feed/feedRoutes'
import { workoutsRoutes } from '../features/feed/workoutsRoutes'
import { filesRoutes } from '../features/files/filesRoutes'
import { groupsRoutes } from '../features/groups/groupsRoutes'
import { integrationsRoutes } from '../features/integrations/integrationsRoutes'
import { journalRoutes } from '../features/journal/journalRoutes'
import { likesRoutes } from '../features/likes/likesRoutes'
import { lineupsRoutes } from '../features/lineups/lineupsRoutes'
import { notificationsRoutes } from '../features/notifications/notificationsRoutes'
import { onboardingRoutes } from '../features/onboarding/onboardingRoutes'
import { profileRoutes } from '../features/profile/profileRoutes'
import { streaksRoutes } from '../features/streaks/streaksRoutes'
import { usersRoutes } from '../features/users/usersRoutes'
import { videosRoutes } from '../features/videos/videosRoutes'
import { workoutFormRoutes } from '../features/workoutForm/workoutFormRoutes'
import type { Route } from '../navigation'
import { ActionPostingMenuRoute, HomeRoute } from './home/homeRoutes'

/** Every page that can be opened. */
export const routes: readonly Route[] = [
  HomeRoute,
  ActionPostingMenuRoute,
  ...authRoutes,
  ...onboardingRoutes,
  ...filesRoutes,
  ...groupsRoutes,
  ...usersRoutes,
  ...announcementsRoutes,
  ...calendarRoutes,
  ...campaignRoutes,
  ...chatsRoutes,
  ...commentsRoutes,
  ...eventsRoutes,
  ...feedRoutes,
  ...integrationsRoutes,
  ...journalRoutes,
  ...likesRoutes,
  ...lineupsRoutes,
  ...notificationsRoutes,
  ...profileRoutes,
  ...streaksRoutes,
  ...summariesRoutes,
  ...videosRoutes,
  ...workoutFormRoutes,
  ...workoutsRoutes,
]

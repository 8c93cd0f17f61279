import { analyticsFeature } from '../features/analytics/analyticsFeature'
import { announcementsFeature } from '../features/announcements/announcementsFeature'
import { calendarFeature } from '../features/calendar/calendarFeature'
import { campaignFeature } from '../features/campaign/campaignFeature'
import { chatsFeature } from '../features/chats/chatsFeature'
import { commentsFeature } from '../features/comments/commentsFeature'
import { engagementsFeature } from '../features/engagements/engagementsFeature'
import { eventsFeature } from '../features/events/eventsFeature'
import { feedFeature } from '../features/feed/feedFeature'
import { homeFeature } from '../features/home/homeFeature'
import { integrationsFeature } from '../features/integrations/integrationsFeature'
import { journalFeature } from '../features/journal/journalFeature'
import { likesFeature } from '../features/likes/likesFeature'
import { lineupsFeature } from '../features/lineups/lineupsFeature'
import { notesFeature } from '../features/notes/notesFeature'
import { notificationsFeature } from '../features/notifications/notificationsFeature'
import { onboardingFeature } from '../features/onboarding/onboardingFeature'
import { outboxFeature } from '../features/outbox/outboxFeature'
import { profileFeature } from '../features/profile/profileFeature'
import { reportsFeature } from '../features/reports/reportsFeature'
import { squadsFeature } from '../features/squads/squadsFeature'
import { streaksFeature } from '../features/streaks/streaksFeature'
import { summariesFeature } from '../features/summaries/summariesFeature'
import { tasksFeature } from '../features/tasks/tasksFeature'
import { videosFeature } from '../features/videos/videosFeature'
import { workoutFormFeature } from '../features/workoutForm/workoutFormFeature'
import { workoutsFeature } from '../features/workouts/workoutsFeature'
import type { Feature } from '../store/feature'

/**
 * The features that only people with an account use. Their code comes beside the first calls after a sign-in and is
 * there before anybody counts as signed in, so a guest's first screen doesn't wait for it and members miss nothing.
 */
export const memberFeatures: readonly Feature[] = [
  // The feed asks first for what it shows: people look at it.
  feedFeature,
  analyticsFeature,
  announcementsFeature,
  calendarFeature,
  campaignFeature,
  chatsFeature,
  commentsFeature,
  engagementsFeature,
  eventsFeature,
  homeFeature,
  integrationsFeature,
  journalFeature,
  likesFeature,
  lineupsFeature,
  notesFeature,
  notificationsFeature,
  onboardingFeature,
  outboxFeature,
  profileFeature,
  reportsFeature,
  squadsFeature,
  streaksFeature,
  summariesFeature,
  tasksFeature,
  videosFeature,
  workoutFormFeature,
  workoutsFeature,
]

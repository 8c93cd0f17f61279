import type { ConnectRouter } from '@connectrpc/connect'
import type { Backend } from './backend'
import type { GatewayService } from './service'
import { announcements } from './services/announcements'
import { availabilities } from './services/availabilities'
import { calendarEntries } from './services/calendarEntries'
import { campaigns } from './services/campaigns'
import { chats } from './services/chats'
import { comments } from './services/comments'
import { engagements } from './services/engagements'
import { feed } from './services/feed'
import { groups } from './services/groups'
import { groupWorkouts } from './services/groupWorkouts'
import { integrations } from './services/integrations'
import { journalQuestions } from './services/journalQuestions'
import { journalResponses } from './services/journalResponses'
import { legal } from './services/legal'
import { likes } from './services/likes'
import { lineups } from './services/lineups'
import { links } from './services/links'
import { loadManagement } from './services/loadManagement'
import { memberships } from './services/memberships'
import { messages } from './services/messages'
import { notes } from './services/notes'
import { notifications } from './services/notifications'
import { notificationTokens } from './services/notificationTokens'
import { paceManagements } from './services/paceManagements'
import { reports } from './services/reports'
import { squads } from './services/squads'
import { streaks } from './services/streaks'
import { tasks } from './services/tasks'
import { users } from './services/users'
import { workoutSpecs } from './services/workoutSpecs'
import { workouts } from './services/workouts'

/** All services of the gateway but the one that has no methods. */
const services: readonly GatewayService[] = [
  announcements,
  availabilities,
  calendarEntries,
  campaigns,
  chats,
  comments,
  engagements,
  feed,
  groups,
  groupWorkouts,
  integrations,
  journalQuestions,
  journalResponses,
  legal,
  likes,
  lineups,
  links,
  loadManagement,
  memberships,
  messages,
  notes,
  notifications,
  notificationTokens,
  paceManagements,
  reports,
  squads,
  streaks,
  tasks,
  users,
  workoutSpecs,
  workouts,
]

/** Connects every service to a router of any protocol: gRPC, gRPC-Web, or a call within the process. */
export const routesOf = (backend: Backend) => (router: ConnectRouter) => {
  for (const service of services) service.connect(router, backend)
}

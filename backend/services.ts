import type { GatewayService } from './service'
import { announcements } from './services/announcements'
import { calendarEntries } from './services/calendarEntries'
import { chats } from './services/chats'
import { comments } from './services/comments'
import { groups } from './services/groups'
import { legal } from './services/legal'
import { likes } from './services/likes'
import { links } from './services/links'
import { memberships } from './services/memberships'
import { messages } from './services/messages'
import { notifications } from './services/notifications'
import { notificationTokens } from './services/notificationTokens'
import { squads } from './services/squads'
import { tasks } from './services/tasks'
import { users } from './services/users'

/** The services of the gateway that are built; the others answer "unimplemented". */
export const services: readonly GatewayService[] = [
  announcements,
  calendarEntries,
  chats,
  comments,
  groups,
  legal,
  likes,
  links,
  memberships,
  messages,
  notifications,
  notificationTokens,
  squads,
  tasks,
  users,
]

import { createCalendarApi } from '../features/calendar/calendarApi'
import { createGroupsApi } from '../features/groups/groupsApi'
import { createLinksApi } from '../features/links/linksApi'
import { createMembershipsApi } from '../features/memberships/membershipsApi'
import { createSquadsApi } from '../features/squads/squadsApi'
import { createTasksApi } from '../features/tasks/tasksApi'
import { createUsersApi } from '../features/users/usersApi'
import type { Gateway } from '../gateway/gateway'
import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'
import type { FileStorage } from '../platform/storage/fileStorage'

export type Services = ReturnType<typeof createServices>

/** What operations call: the features' ways to the gateway, and the phone's services. */
export const createServices = (
  gateway: Gateway,
  platform: Platform & { readonly identity: IdentityService; readonly storage: FileStorage },
) => ({
  ...platform,
  calendar: createCalendarApi(gateway),
  groups: createGroupsApi(gateway),
  memberships: createMembershipsApi(gateway),
  squads: createSquadsApi(gateway),
  tasks: createTasksApi(gateway),
  teamLinks: createLinksApi(gateway, platform.settings.website),
  users: createUsersApi(gateway),
})

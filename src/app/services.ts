import { createGroupsApi } from '../features/groups/groupsApi'
import { createLinksApi } from '../features/links/linksApi'
import { createMembershipsApi } from '../features/memberships/membershipsApi'
import { createUsersApi } from '../features/users/usersApi'
import type { Gateway } from '../gateway/gateway'
import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'
import type { FileStorage } from '../platform/storage/fileStorage'
import type { createTeamServices } from './teamPart'

type StartServices = ReturnType<typeof createStartServices>

/** What operations call: the features' ways to the gateway, and the phone's services. */
export interface Services extends StartServices, ReturnType<typeof createTeamServices> {
  /** Fetches the features that only people with an account use, once, and adds them to the running app. */
  loadTeamPart: () => Promise<void>
}

const createStartServices = (
  gateway: Gateway,
  platform: Platform & { readonly identity: IdentityService; readonly storage: FileStorage },
) => ({
  ...platform,
  groups: createGroupsApi(gateway),
  memberships: createMembershipsApi(gateway),
  teamLinks: createLinksApi(gateway, platform.settings.website),
  users: createUsersApi(gateway),
})

/** Those of the start. The others are added with their features, before anybody can ask for them. */
export const createServices = (...given: Parameters<typeof createStartServices>) =>
  createStartServices(...given) as Services

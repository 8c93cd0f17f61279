import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { createGroupsApi } from './groupsApi'
import { groupsListeners } from './groupsListeners'
import * as routes from './groupsRoutes'
import { type GroupsState, groupsReducer } from './groupsSlice'

declare module '../../store/state' {
  interface GuestState {
    readonly groups: GroupsState
  }
  interface GuestServices {
    readonly groups: ReturnType<typeof createGroupsApi>
  }
}

export const groupsFeature: Feature<Guest> = {
  state: { groups: groupsReducer },
  services: { groups: createGroupsApi },
  listeners: groupsListeners,
  pages: pages(routes, {
    GroupInviteRoute: () => import('./GroupInvitePage'),
    GroupDetailsRoute: () => import('./GroupDetailsPage'),
    GroupSettingsRoute: () => import('./GroupSettingsPage'),
  }),
}

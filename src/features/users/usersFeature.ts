import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { createUsersApi } from './usersApi'
import { usersListeners } from './usersListeners'
import * as routes from './usersRoutes'
import { type UsersState, usersReducer } from './usersSlice'

declare module '../../store/state' {
  interface GuestState {
    readonly users: UsersState
  }
  interface GuestServices {
    readonly users: ReturnType<typeof createUsersApi>
  }
}

export const usersFeature: Feature<Guest> = {
  state: { users: usersReducer },
  services: { users: createUsersApi },
  listeners: usersListeners,
  pages: pages(routes, {
    ProfileSettingsRoute: () => import('./ProfileSettingsPage'),
  }),
}

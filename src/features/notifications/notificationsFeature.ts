import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { createNotificationsApi } from './notificationsApi'
import { notificationsListeners } from './notificationsListeners'
import * as routes from './notificationsRoutes'
import { type NotificationsState, notificationsReducer } from './notificationsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly notifications: NotificationsState
  }
  interface Services {
    readonly notifications: ReturnType<typeof createNotificationsApi>
  }
}

export const notificationsFeature: Feature = {
  state: { notifications: notificationsReducer },
  services: { notifications: createNotificationsApi },
  listeners: notificationsListeners,
  pages: pages(routes, {
    NotificationsRoute: () => import('./NotificationsPage'),
    NotificationSettingsRoute: () => import('./NotificationSettingsPage'),
  }),
}

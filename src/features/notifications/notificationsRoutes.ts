import { route } from '../../navigation'

export const NotificationsRoute = route('NotificationsRoute', {
  page: () => import('./NotificationsPage'),
  path: '/notifications',
})
export const NotificationSettingsRoute = route('NotificationSettingsRoute', {
  page: () => import('./NotificationSettingsPage'),
  path: '/notifications/settings',
})

export const notificationsRoutes = [NotificationsRoute, NotificationSettingsRoute]

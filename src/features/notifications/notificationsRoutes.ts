import { route } from '../../navigation'

export const NotificationsRoute = route('NotificationsRoute', {
  page: () => import('./NotificationsPage'),
})
export const NotificationSettingsRoute = route('NotificationSettingsRoute', {
  page: () => import('./NotificationSettingsPage'),
})

export const notificationsRoutes = [NotificationsRoute, NotificationSettingsRoute]

import { route } from '../../navigation'

export const NotificationsRoute = route('NotificationsRoute', {
  path: '/notifications',
})
export const NotificationSettingsRoute = route('NotificationSettingsRoute', {
  path: '/notifications/settings',
})

import { route } from '../../navigation'

export const ProfileSettingsRoute = route('ProfileSettingsRoute', {
  page: () => import('./ProfileSettingsPage'),
  path: '/settings',
})

export const usersRoutes = [ProfileSettingsRoute]

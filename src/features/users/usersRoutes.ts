import { route } from '../../navigation'

export const ProfileSettingsRoute = route('ProfileSettingsRoute', {
  path: '/settings',
})

import { route } from '../../navigation'
import type { OnResult } from '../auth/authRoutes'

/** Shows the opened invitation. With `onResult` it is the first page of a guest, who signs in here. */
export const GroupInviteRoute = route<Partial<OnResult>>('GroupInviteRoute', {
  page: () => import('./GroupInvitePage'),
})
/** The selected team's roster. */
export const GroupDetailsRoute = route('GroupDetailsRoute', { page: () => import('./GroupDetailsPage') })
export const GroupSettingsRoute = route('GroupSettingsRoute', { page: () => import('./GroupSettingsPage') })

export const groupsRoutes = [GroupInviteRoute, GroupDetailsRoute, GroupSettingsRoute]

import { route } from '../../navigation'
import type { OnResult } from '../auth/authRoutes'

export const GroupInviteRoute = route<Partial<OnResult>>('GroupInviteRoute', {
  page: () => import('./GroupInvitePage'),
})

export const groupsRoutes = [GroupInviteRoute]

import { authRoutes } from '../features/auth/authRoutes'
import { filesRoutes } from '../features/files/filesRoutes'
import { groupsRoutes } from '../features/groups/groupsRoutes'
import { onboardingRoutes } from '../features/onboarding/onboardingRoutes'
import { usersRoutes } from '../features/users/usersRoutes'
import { type NoArgs, type Route, route } from '../navigation'
import { AuthGuard, SinglePlayerGuard, UserGuard } from './guards'

export const HomeRoute = route<NoArgs>('HomeRoute', {
  page: () => import('./home/HomePage'),
  path: '/',
  guards: [AuthGuard, UserGuard, SinglePlayerGuard],
})

/** Every page that can be opened. */
export const routes: readonly Route[] = [
  HomeRoute,
  ...authRoutes,
  ...onboardingRoutes,
  ...filesRoutes,
  ...groupsRoutes,
  ...usersRoutes,
]

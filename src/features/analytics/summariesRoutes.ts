import { route } from '../../navigation'

export const MyTrainingRoute = route<{ uid?: number }>('MyTrainingRoute', {
  page: () => import('./MyTrainingPage'),
})
export const SquadsTrainingRoute = route('SquadsTrainingRoute', {
  page: () => import('./SquadsTrainingPage'),
})
export const LeaderboardRoute = route('LeaderboardRoute', {
  page: () => import('./LeaderboardPage'),
})

export const summariesRoutes = [MyTrainingRoute, SquadsTrainingRoute, LeaderboardRoute]

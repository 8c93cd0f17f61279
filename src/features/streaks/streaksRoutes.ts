import { fade, route } from '../../navigation'

export const StreakCompletionCheckRoute = route<{ delayAnimation?: boolean }>('StreakCompletionCheckRoute', {
  page: () => import('./StreakCompletionCheckPage'),
  transition: fade(),
})
export const StreakCompletionRoute = route<{ onContinue?: () => void }>('StreakCompletionRoute', {
  page: () => import('./StreakCompletionPage'),
  transition: fade({ forward: 500 }),
})

export const streaksRoutes = [StreakCompletionCheckRoute, StreakCompletionRoute]

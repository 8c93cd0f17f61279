import { route } from '../../navigation'

export const StreakCompletionCheckRoute = route<{ delayAnimation?: boolean }>('StreakCompletionCheckRoute', {
  page: () => import('./StreakCompletionCheckPage'),
})
export const StreakCompletionRoute = route<{ onContinue?: () => void }>('StreakCompletionRoute', {
  page: () => import('./StreakCompletionPage'),
})

export const streaksRoutes = [StreakCompletionCheckRoute, StreakCompletionRoute]

import { fade, route } from '../../navigation'

export const StreakCompletionCheckRoute = route<{ delayAnimation?: boolean }>('StreakCompletionCheckRoute', {
  transition: fade(),
})
export const StreakCompletionRoute = route<{ onContinue?: () => void }>('StreakCompletionRoute', {
  transition: fade({ forward: 500 }),
})

import { route } from '../../navigation'
import type { OnResult } from '../auth/authRoutes'

interface OnboardingArgs extends OnResult {
  /** Right after signing up, and not to add another team. */
  readonly initialSignup?: boolean
  readonly startOnJoin?: boolean
  readonly startOnCreate?: boolean
}

export const OnboardingRoute = route<OnboardingArgs>('OnboardingRoute')
export const SinglePlayerRoute = route<OnResult>('SinglePlayerRoute')

import { route } from '../../navigation'

/** How a page that a guard put first ends: with true the guarded page opens, with false it doesn't. */
export interface OnResult {
  readonly onResult: (goOn: boolean) => void
}

export const LandingRoute = route<OnResult>('LandingRoute', { page: () => import('./LandingPage') })

export const authRoutes = [LandingRoute]

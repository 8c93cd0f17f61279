import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import type { Guest } from '../../store/types'
import { authListeners } from './authListeners'
import * as routes from './authRoutes'
import { type AuthState, authReducer } from './authSlice'
import { createNotificationTokensApi } from './notificationTokensApi'

declare module '../../store/state' {
  interface GuestState {
    readonly auth: AuthState
  }
  interface GuestServices {
    readonly notificationTokens: ReturnType<typeof createNotificationTokensApi>
  }
}

export const authFeature: Feature<Guest> = {
  state: { auth: authReducer },
  services: { notificationTokens: createNotificationTokensApi },
  listeners: authListeners,
  pages: pages(routes, {
    LandingRoute: () => import('./LandingPage'),
    LoginRoute: () => import('./LoginPage'),
    CreateAccountRoute: () => import('./CreateAccountPage'),
    ForgotPasswordRoute: () => import('./ForgotPasswordPage'),
    PasswordResetRoute: () => import('./PasswordResetPage'),
    UpdateEmailRoute: () => import('./UpdateEmailPage'),
    DeleteAccountRoute: () => import('./DeleteAccountPage'),
    EnterCredentialsRoute: () => import('./EnterCredentialsPage'),
  }),
}

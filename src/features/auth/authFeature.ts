import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import { authListeners } from './authListeners'
import * as routes from './authRoutes'
import { type AuthState, authReducer } from './authSlice'
import { createNotificationTokensApi } from './notificationTokensApi'

declare module '../../store/state' {
  interface AppState {
    readonly auth: AuthState
  }
  interface Services {
    readonly notificationTokens: ReturnType<typeof createNotificationTokensApi>
  }
}

export const authFeature: Feature = {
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

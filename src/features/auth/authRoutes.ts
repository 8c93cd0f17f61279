import { route } from '../../navigation'

/** How a page that a guard put first ends: with true the guarded page opens, with false it doesn't. */
export interface OnResult {
  readonly onResult: (goOn: boolean) => void
}

// These three stay open after the sign-in: whoever was told of it goes on to the next page, which takes their place.
export const LandingRoute = route<OnResult>('LandingRoute', { page: () => import('./LandingPage') })
export const LoginRoute = route<OnResult>('LoginRoute', { page: () => import('./LoginPage') })
export const CreateAccountRoute = route<OnResult>('CreateAccountRoute', {
  page: () => import('./CreateAccountPage'),
})

/** For whoever can't get in; `PasswordResetRoute` is the one of the settings. */
export const ForgotPasswordRoute = route('ForgotPasswordRoute', {
  page: () => import('./ForgotPasswordPage'),
  path: '/forgot-password',
})
export const PasswordResetRoute = route('PasswordResetRoute', {
  page: () => import('./PasswordResetPage'),
  path: '/reset-password',
})
export const UpdateEmailRoute = route('UpdateEmailRoute', {
  page: () => import('./UpdateEmailPage'),
  path: '/update-email',
})
export const DeleteAccountRoute = route('DeleteAccountRoute', {
  page: () => import('./DeleteAccountPage'),
  path: '/delete-account',
})

interface EnterCredentialsArgs {
  readonly title: string
  readonly buttonText: string
  /** What follows deletes the account. */
  readonly isDanger?: boolean
}

/** Asks who is signed in to prove it once more. It closes with true when they did; the next step is the caller's. */
export const EnterCredentialsRoute = route<EnterCredentialsArgs, boolean>('EnterCredentialsRoute', {
  page: () => import('./EnterCredentialsPage'),
})

export const authRoutes = [
  LandingRoute,
  LoginRoute,
  CreateAccountRoute,
  ForgotPasswordRoute,
  PasswordResetRoute,
  UpdateEmailRoute,
  DeleteAccountRoute,
  EnterCredentialsRoute,
]

import { route } from '../../navigation'

/** How a page that a guard put first ends: with true the guarded page opens, with false it doesn't. */
export interface OnResult {
  readonly onResult: (goOn: boolean) => void
}

// These three pages stay open after the sign-in, until the next page takes their place.
export const LandingRoute = route<OnResult>('LandingRoute')
export const LoginRoute = route<OnResult>('LoginRoute')
export const CreateAccountRoute = route<OnResult>('CreateAccountRoute')

/** For whoever can't get in; `PasswordResetRoute` is the one of the settings. */
export const ForgotPasswordRoute = route('ForgotPasswordRoute', {
  path: '/forgot-password',
  isForGuests: true,
})
export const PasswordResetRoute = route('PasswordResetRoute', {
  path: '/reset-password',
})
export const UpdateEmailRoute = route('UpdateEmailRoute', {
  path: '/update-email',
})
export const DeleteAccountRoute = route('DeleteAccountRoute', {
  path: '/delete-account',
})

interface EnterCredentialsArgs {
  readonly title: string
  readonly buttonText: string
  /** Whether the account is deleted next. */
  readonly isDanger?: boolean
}

/** Asks who is signed in to prove it once more. It closes with true when they did; the next step is the caller's. */
export const EnterCredentialsRoute = route<EnterCredentialsArgs, boolean>('EnterCredentialsRoute')

import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { Form } from '../../design/fields/Form'
import { HXEmailField } from '../../design/fields/HXEmailField'
import { HXPasswordField } from '../../design/fields/HXPasswordField'
import { useFirstFocus } from '../../design/fields/useFirstFocus'
import { showToast } from '../../design/toasts/toast'
import { StepFrame } from '../../design/views/StepFrame'
import { isValidEmail } from '../../lib/emails'
import { type ArgsOf, usePage } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { LoginWithEmailAndPassword } from './authOperations'
import type { LoginRoute } from './authRoutes'
import { sendResetMail } from './components/sendResetMail'
import { showSignInError } from './components/showSignInError'
import { useSignedIn } from './components/useSignedIn'
import styles from './LoginPage.module.css'

export default function LoginPage({ onResult }: ArgsOf<typeof LoginRoute>) {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const isLoading = usePending(LoginWithEmailAndPassword)
  const [email, setEmail] = useState('')
  const [password, setPassword] = useState('')
  const emailField = useFirstFocus()
  useSignedIn({ onResult })

  const logIn = () =>
    dispatch(quietly(LoginWithEmailAndPassword({ email, password })))
      .unwrap()
      .catch((failure) => showSignInError('Log in error', failure))

  async function resetPassword() {
    if (!email) {
      await showHXDialog({
        title: 'Missing email address',
        bodyText: 'Fill in the email field and then try again',
        acceptText: 'Ok',
      })
      return
    }
    const isConfirmed = await showHXDialog({
      title: 'Reset Password',
      bodyText:
        'This will send you an email with instructions to reset your password. Check your spam folder, just in case.',
      acceptText: 'OK',
      denyText: 'Cancel',
    })
    if (isConfirmed && (await sendResetMail(dispatch, email))) showToast('Password reset email sent')
  }

  return (
    <Form onSubmit={logIn} isLoading={isLoading}>
      <StepFrame
        title="Log in to Halvex"
        onBack={close}
        bottom={
          <HXButton
            type="primary"
            label="Log in"
            submits
            isLoading={isLoading}
            isEnabled={!isValidEmail(email) && password !== ''}
          />
        }
      >
        <div className={styles.fields}>
          <HXEmailField
            ref={emailField}
            label="Email"
            autoComplete="username"
            value={email}
            onChanged={setEmail}
          />
          <HXPasswordField
            label="Password"
            autoComplete="current-password"
            enterKeyHint="go"
            value={password}
            onChanged={setPassword}
          />
          <button type="button" className={styles.forgotten} onClick={resetPassword}>
            Forgot Password?
          </button>
        </div>
      </StepFrame>
    </Form>
  )
}

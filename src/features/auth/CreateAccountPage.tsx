import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { Form } from '../../design/fields/Form'
import { HXEmailField } from '../../design/fields/HXEmailField'
import { HXPasswordField } from '../../design/fields/HXPasswordField'
import { HXPhoneField } from '../../design/fields/HXPhoneField'
import { useFirstFocus } from '../../design/fields/useFirstFocus'
import { isValidEmail } from '../../lib/emails'
import { phoneNumberError } from '../../lib/phoneInput'
import { type ArgsOf, usePage } from '../../navigation'
import { toFailure } from '../../store/failures'
import { useAppDispatch, useAppServices, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { LoginWithEmailAndPassword, UpdateRegistrationInfo } from './authOperations'
import type { CreateAccountRoute } from './authRoutes'
import styles from './CreateAccountPage.module.css'
import { ConsentLine } from './components/ConsentLine'
import { OnboardingFrame } from './components/OnboardingFrame'
import { showSignInError } from './components/showSignInError'
import { useSignedIn } from './components/useSignedIn'
import { logOnboardingStepComplete } from './onboardingAnalytics'
import { passwordValid } from './password'

/** Makes a login from an email and a password; who it belongs to is asked on the next pages. */
export default function CreateAccountPage({ onResult }: ArgsOf<typeof CreateAccountRoute>) {
  const dispatch = useAppDispatch()
  const { analytics } = useAppServices()
  const { close } = usePage()
  const isLoading = usePending(LoginWithEmailAndPassword)
  const [email, setEmail] = useState('')
  const [phone, setPhone] = useState('')
  const [password, setPassword] = useState('')
  const emailField = useFirstFocus()
  useSignedIn({ onResult })

  async function signUp() {
    try {
      const { toE164 } = await import('../../lib/phoneNumbers')
      logOnboardingStepComplete(analytics, 'createAccount')
      dispatch(UpdateRegistrationInfo({ email, phone: toE164(phone) }))
      await dispatch(quietly(LoginWithEmailAndPassword({ email, password, isCreate: true }))).unwrap()
    } catch (error) {
      showSignInError('Create Account error', toFailure(error))
    }
  }

  return (
    <Form onSubmit={signUp} isLoading={isLoading}>
      <OnboardingFrame
        title="Create an account 🚀"
        subtitle="Sign-up with email to get started"
        onBack={close}
        currentStep="createAccount"
        nextStep="completeProfile"
        bottom={
          <div className={styles.bottom}>
            <HXButton
              type="secondary"
              label="Create account"
              submits
              isLoading={isLoading}
              isEnabled={!(phoneNumberError(phone) || isValidEmail(email) || passwordValid(password))}
            />
            <ConsentLine />
          </div>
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
          <HXPhoneField label="Phone" value={phone} onChanged={setPhone} />
          <HXPasswordField
            label="Password"
            autoComplete="new-password"
            enterKeyHint="done"
            validator={passwordValid}
            value={password}
            onChanged={setPassword}
          />
          {!password.trim() && (
            <p className={styles.hint}>
              Password must contain at least 8 characters, one uppercase letter, and a number
            </p>
          )}
        </div>
      </OnboardingFrame>
    </Form>
  )
}

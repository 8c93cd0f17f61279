import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { useFirstFocus } from '../../design/fields/useFirstFocus'
import { showToast } from '../../design/toasts/toast'
import { usePage } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { SendResetPasswordEmail } from './authOperations'
import { AccountPage } from './components/AccountPage'
import { EmailField } from './components/EmailField'
import { EmailForm } from './components/EmailForm'
import { sendResetMail } from './components/sendResetMail'
import styles from './ForgotPasswordPage.module.css'

export default function ForgotPasswordPage() {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const isLoading = usePending(SendResetPasswordEmail)
  const [email, setEmail] = useState('')
  const emailField = useFirstFocus()

  async function submit() {
    if (!(await sendResetMail(dispatch, email))) return
    showToast('Password reset email sent')
    close()
  }

  const intro = (
    <div className={styles.intro}>
      <h1 className={styles.title}>Reset your password</h1>
      <p className={styles.text}>
        Enter your email address below and we’ll send you a link with instructions.
      </p>
    </div>
  )
  return (
    <AccountPage title="Reset your password" hasAppBar={false}>
      <EmailForm onSubmit={submit} isLoading={isLoading} intro={intro}>
        <EmailField ref={emailField} value={email} onChanged={setEmail} />
        <HXButton
          type="primary"
          label="Submit"
          height={40}
          submits
          isLoading={isLoading}
          isEnabled={email !== ''}
        />
      </EmailForm>
    </AccountPage>
  )
}

import Button from '@mui/material/Button'
import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showNativeDialog } from '../../design/dialogs/NativeDialog'
import { HXEmailField } from '../../design/fields/HXEmailField'
import { usePage } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { SendResetPasswordEmail } from './authOperations'
import { AccountPage } from './components/AccountPage'
import { EmailForm } from './components/EmailForm'
import { sendResetMail } from './components/sendResetMail'
import { useIdentityUser } from './useIdentityUser'

/** Sends whoever is signed in a link to a new password. */
export default function PasswordResetPage() {
  const dispatch = useAppDispatch()
  const { close } = usePage()
  const isLoading = usePending(SendResetPasswordEmail)
  const user = useIdentityUser()
  const [typed, setTyped] = useState<string>()
  const email = typed ?? user?.email ?? ''

  async function submit() {
    if (!(await sendResetMail(dispatch, email))) return
    await showNativeDialog({
      title: 'Password Reset Link Sent',
      message: 'Please check your email for your password reset link.',
    })
    close()
  }

  return (
    <AccountPage title="Reset Password" hasAppBar={false}>
      <EmailForm
        onSubmit={submit}
        isLoading={isLoading}
        intro={<p>Enter your email to receive a password reset link.</p>}
      >
        <HXEmailField label="Email" enterKeyHint="send" value={email} onChanged={setTyped} />
        <HXButton type="secondary" label="Reset Password" submits isLoading={isLoading} />
        <Button onClick={() => close()}>Cancel</Button>
      </EmailForm>
    </AccountPage>
  )
}

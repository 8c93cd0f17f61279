import Button from '@mui/material/Button'
import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { showErrorDialog } from '../../design/dialogs/dialogs'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { HXEmailField } from '../../design/fields/HXEmailField'
import { showToast } from '../../design/toasts/toast'
import type { Failure } from '../../lib/failure'
import { useNavigation, usePage } from '../../navigation'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { quietly } from '../../store/operation'
import { UpdateUserEmail } from './authOperations'
import { EnterCredentialsRoute } from './authRoutes'
import { selectCurrentUser } from './authSelectors'
import { AccountPage } from './components/AccountPage'
import { EmailForm } from './components/EmailForm'
import { useIdentityUser } from './useIdentityUser'

const refusals: Readonly<Record<string, string>> = {
  invalidEmail: 'The email is not valid',
  emailAlreadyUsed: 'The email is already used',
}

/** Changes the email that somebody logs in with, and the one in their profile with it. */
export default function UpdateEmailPage() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const user = useAppSelector(selectCurrentUser)
  const isLoading = usePending(UpdateUserEmail)
  const [email, setEmail] = useState('')
  const currentEmail = useIdentityUser()?.email

  async function submit() {
    // Where only the login has changed so far, the same email again brings the profile up to it.
    if (email === currentEmail && email === user?.email) return close()
    const isProven = await navigate.push(EnterCredentialsRoute, {
      title: 'Login required',
      buttonText: 'Continue',
    })
    if (!isProven) return
    try {
      const change = await dispatch(quietly(UpdateUserEmail({ newEmail: email }))).unwrap()
      if (change === 'changed') {
        showToast('Successfully updated email')
      } else {
        await showHXDialog({
          title: 'Check your email',
          bodyText: `We sent a link to ${email}. Open it to confirm the new email, then log in with it.`,
          acceptText: 'Ok',
        })
      }
      close()
    } catch (error) {
      const { code = '' } = error as Failure
      await showErrorDialog(
        'Error updating email',
        refusals[code] ?? 'Something went wrong, please try again',
      )
    }
  }

  return (
    <AccountPage title="Update Email">
      <EmailForm onSubmit={submit} isLoading={isLoading}>
        <HXEmailField
          label="New Email"
          hint={currentEmail}
          enterKeyHint="done"
          value={email}
          onChanged={setEmail}
          // A disabled field would lose the focus.
          readOnly={isLoading}
          keepSuffixWhenReadOnly
        />
        <HXButton type="secondary" label="Update Email" submits isLoading={isLoading} />
        <Button onClick={() => close()}>Cancel</Button>
      </EmailForm>
    </AccountPage>
  )
}

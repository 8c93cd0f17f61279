import { useState } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { Form } from '../../design/fields/Form'
import { HXEmailField } from '../../design/fields/HXEmailField'
import { HXPasswordField } from '../../design/fields/HXPasswordField'
import { useFirstFocus } from '../../design/fields/useFirstFocus'
import { LoadingVeil } from '../../design/views/LoadingVeil'
import { type ArgsOf, usePage } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { ReauthenticateWithEmailAndPassword, ReauthenticateWithGoogle } from './authOperations'
import { EnterCredentialsRoute } from './authRoutes'
import { AccountPage } from './components/AccountPage'
import { ThirdPartySignInButtons } from './components/ThirdPartySignInButtons'
import styles from './EnterCredentialsPage.module.css'
import { useIdentityUser } from './useIdentityUser'

const missingValue = (password: string) => (password ? undefined : 'Missing value')

export default function EnterCredentialsPage(props: ArgsOf<typeof EnterCredentialsRoute>) {
  const { title, buttonText, isDanger = false } = props
  const dispatch = useAppDispatch()
  const { close } = usePage(EnterCredentialsRoute)
  const isLoading = usePending(ReauthenticateWithEmailAndPassword, ReauthenticateWithGoogle)
  const [password, setPassword] = useState('')
  const passwordField = useFirstFocus()

  const { email = '', providers = [] } = useIdentityUser() ?? {}
  const hasPassword = providers.length === 0 || providers.includes('password')

  async function submit() {
    const result = await dispatch(ReauthenticateWithEmailAndPassword({ email, password }))
    if (ReauthenticateWithEmailAndPassword.fulfilled.match(result)) close(true)
  }
  async function askGoogle() {
    const result = await dispatch(ReauthenticateWithGoogle())
    if (ReauthenticateWithGoogle.fulfilled.match(result)) close(true)
  }

  return (
    <LoadingVeil isLoading={isLoading}>
      <AccountPage title={title}>
        <div className={styles.content}>
          <p className={styles.text}>
            {isDanger
              ? 'To delete your account, please sign in one more time to confirm your identity.'
              : 'Please sign in one more time to confirm your identity.'}
          </p>
          {hasPassword ? (
            <Form onSubmit={submit} isLoading={isLoading}>
              <HXEmailField label="Email" autoComplete="username" value={email} locked />
              <HXPasswordField
                ref={passwordField}
                label="Password"
                autoComplete="current-password"
                enterKeyHint="done"
                validator={missingValue}
                value={password}
                onChanged={setPassword}
              />
              <HXButton
                type={isDanger ? 'danger' : 'primary'}
                label={buttonText}
                submits
                isLoading={isLoading}
              />
            </Form>
          ) : (
            <ThirdPartySignInButtons onGoogle={askGoogle} />
          )}
        </div>
      </AccountPage>
    </LoadingVeil>
  )
}

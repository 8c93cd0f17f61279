import Button from '@mui/material/Button'
import { HXButton } from '../../design/buttons/HXButton'
import warning from '../../design/pictures/warning.svg'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { useLeaveGuard, useNavigation, usePage } from '../../navigation'
import { useAppDispatch, usePending } from '../../store/hooks'
import { DeleteAccount, SignOut } from './authOperations'
import { EnterCredentialsRoute } from './authRoutes'
import { AccountPage } from './components/AccountPage'
import styles from './DeleteAccountPage.module.css'

/** The only place where an account is deleted. */
export default function DeleteAccountPage() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const { close } = usePage()
  const isDeleting = usePending(DeleteAccount, SignOut)
  useLeaveGuard(() => !isDeleting, { hasChanges: false })

  async function deleteAccount() {
    const isProven = await navigate.push(EnterCredentialsRoute, {
      title: 'Delete Account?',
      buttonText: 'PERMANENTLY DELETE ACCOUNT',
      isDanger: true,
    })
    if (isProven) await dispatch(DeleteAccount())
  }

  return (
    <AccountPage title="Delete Account?">
      <div className={styles.warning}>
        <img className={styles.picture} src={warning} alt="" width={120} height={120} />
        <h2 className={styles.question}>Are you sure you want to delete your account?</h2>
        <p className={styles.text}>
          This will delete all of your account information PERMANENTLY, including all workouts and messages.
        </p>
        <p className={styles.text}>This will also log you out from all devices</p>
      </div>
      <div className={styles.actions}>
        <HXButton
          type="secondary"
          label="NO KEEP MY ACCOUNT"
          onPressed={() => close()}
          isEnabled={!isDeleting}
        />
        <Button color="error" className={styles.delete} onClick={deleteAccount} disabled={isDeleting}>
          {isDeleting ? <HXLoadingIndicator size={24} label="Deleting your account" /> : 'Delete Account'}
        </Button>
      </div>
    </AccountPage>
  )
}

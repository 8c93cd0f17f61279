import { HXButton } from '../../design/buttons/HXButton'
import appIcon from '../../design/pictures/appIcon.svg'
import { useAppDispatch, usePending } from '../../store/hooks'
import styles from './AccountIsDeletedPage.module.css'
import { SetRecentlyDeletedPage, SignOut } from './authOperations'

/** Lies over everything until whoever has just left the app wants to see it again. */
export default function AccountIsDeletedPage() {
  const dispatch = useAppDispatch()
  return (
    <main className={styles.page}>
      <div className={styles.farewell} role="alert">
        <img className={styles.picture} src={appIcon} alt="" width={96} height={96} />
        <h1 className={styles.title}>Your account is deleted</h1>
        <p className={styles.text}>Thank you for using Halvex</p>
      </div>
      <div className={styles.action}>
        <HXButton
          type="secondary"
          label="Create New Account"
          isLoading={usePending(SignOut)}
          onPressed={() => dispatch(SetRecentlyDeletedPage(false))}
        />
      </div>
    </main>
  )
}

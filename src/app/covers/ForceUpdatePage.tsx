import { HXButton } from '../../design/buttons/HXButton'
import { ExternalLinkIcon } from '../../design/icons'
import logo from '../../design/pictures/logo.svg'
import { useAppServices } from '../../store/hooks'
import styles from './ForceUpdatePage.module.css'

/** This build is too old for the gateway. There is no way past it but an update. */
export default function ForceUpdatePage() {
  const { browser, settings } = useAppServices()
  return (
    <main className={styles.page}>
      <div className={styles.message}>
        <img className={styles.logo} src={logo} alt="Halvex" width={120} height={120} />
        <div className={styles.texts} role="alert">
          <h1 className={styles.title}>Halvex is always improving!</h1>
          <p>Update your app to access the latest features and fixes</p>
        </div>
      </div>
      <div className={styles.actions}>
        <HXButton
          type="secondary"
          label="Update Now"
          trailingIcon={ExternalLinkIcon}
          onPressed={() => void browser.open(settings.storeListing)}
        />
        <button
          type="button"
          className={styles.news}
          onClick={() => void browser.open(settings.releaseNotes)}
        >
          See what's new
        </button>
      </div>
    </main>
  )
}

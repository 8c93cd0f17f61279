import { HXButton } from '../../design/buttons/HXButton'
import { ErrorIcon } from '../../design/icons'
import { useNavigation, usePageTitle } from '../../navigation'
import styles from './ContentNotFoundPage.module.css'

/** Where a link leads whose post or event can't be loaded. */
export default function ContentNotFoundPage() {
  usePageTitle('Content not found')
  const navigate = useNavigation()
  return (
    <main className={styles.page}>
      <ErrorIcon className={styles.icon} />
      <h1 className={styles.title}>Content not found</h1>
      <p className={styles.text}>
        This content was deleted or you are not a part of the team this was posted in.
      </p>
      <HXButton type="primary" label="Go back" expand={false} onPressed={navigate.back} />
    </main>
  )
}

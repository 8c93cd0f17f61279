import { HXLoadingIndicator } from './HXLoadingIndicator'
import styles from './LoadingIndicatorPage.module.css'

/** What a page shows while there is nothing else to show. */
export function LoadingIndicatorPage() {
  return (
    <div className={styles.page}>
      <HXLoadingIndicator />
    </div>
  )
}

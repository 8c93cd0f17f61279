import { HXAppBar } from '../../../design/views/HXAppBar'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { Page } from '../../../design/views/Page'
import type { Failure } from '../../../lib/failure'
import { useNavigation } from '../../../navigation'
import styles from './LoadingEventPage.module.css'

interface LoadingEventPageProps {
  title: string
  failure: Failure | undefined
  onRetry: () => void
}

/** Stands in for a form until its event is loaded. */
export function LoadingEventPage({ title, failure, onRetry }: LoadingEventPageProps) {
  const { back } = useNavigation()
  return (
    <Page>
      <HXAppBar title={title} centered onBack={back} />
      <div className={styles.middle}>
        {failure ? <HXFailedState message={failure.message} onRetry={onRetry} /> : <HXLoadingIndicator />}
      </div>
    </Page>
  )
}

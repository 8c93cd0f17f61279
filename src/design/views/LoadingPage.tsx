import type { Failure } from '../../lib/failure'
import { useNavigation } from '../../navigation'
import { HXAppBar } from './HXAppBar'
import { HXLoadingState } from './HXLoadingState'
import styles from './LoadingPage.module.css'
import { Page } from './Page'

interface LoadingPageProps {
  title: string
  failure: Failure | undefined
  onRetry: () => void
}

/** Stands in for a page, such as a form, until what it begins with is loaded. */
export function LoadingPage({ title, ...state }: LoadingPageProps) {
  const { back } = useNavigation()
  return (
    <Page>
      <HXAppBar title={title} centered onBack={back} />
      <div className={styles.middle}>
        <HXLoadingState {...state} />
      </div>
    </Page>
  )
}

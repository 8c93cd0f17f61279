import type { ReactNode } from 'react'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import type { Loaded } from '../../../store/useLoaded'
import styles from './RecapSection.module.css'

interface RecapSectionProps extends Loaded {
  isLoaded: boolean
  /** The blocks, spread over the page. */
  children: ReactNode
}

/** A page of the recap, once all that it shows is there. */
export function RecapSection({ isLoaded, failure, reload, children }: RecapSectionProps) {
  if (isLoaded) return <div className={styles.blocks}>{children}</div>
  if (!failure)
    return (
      <div className={styles.middle}>
        <HXLoadingIndicator color="inherit" />
      </div>
    )
  return (
    <div className={styles.middle}>
      <div className={styles.failure}>
        <HXFailedState message={failure.message} onRetry={reload} />
      </div>
    </div>
  )
}

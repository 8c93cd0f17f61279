import { type ReactNode, useEffect, useEffectEvent } from 'react'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useFailure } from '../../../store/hooks'
import styles from './RecapSection.module.css'

interface RecapSectionProps {
  isLoaded: boolean
  load: () => void
  /** What it loads with. */
  operations: readonly (string | { readonly typePrefix: string })[]
  /** The blocks, spread over the page. */
  children: ReactNode
}

/** Loads what a page of the recap shows, once for each time that the recap is open. */
export function RecapSection({ isLoaded, load, operations, children }: RecapSectionProps) {
  const failure = useFailure(...operations)
  const start = useEffectEvent(load)
  useEffect(() => start(), [])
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
        <HXFailedState message={failure.message} onRetry={load} />
      </div>
    </div>
  )
}

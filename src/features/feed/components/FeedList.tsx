import { type ReactNode, type RefObject, useRef } from 'react'
import { HXEmptyState } from '../../../design/views/HXEmptyState'
import { HXFailedState } from '../../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { LongColumn } from '../../../design/views/LongColumn'
import { PullToRefresh } from '../../../design/views/PullToRefresh'
import { useNearEnd } from '../../../design/views/useNearEnd'
import { Boundary } from '../../../navigation'
import { useFailure, usePending } from '../../../store/hooks'
import styles from './FeedList.module.css'
import { useCalmIds } from './useCalmIds'

interface FeedListProps {
  /** Names it for screen readers. */
  label: string
  /** Stands above the entries and scrolls with them. */
  top?: ReactNode
  /** In the order in which they are shown. */
  ids: readonly number[]
  item: (id: number) => ReactNode
  /** Whether the first page has come. */
  isLoaded: boolean
  hasMore: boolean
  /** The keys under which the pages load. */
  firstPage: string
  nextPage: string
  onLoad: () => void
  onLoadMore: () => void
  /** Begins anew, while what is there stays in sight. */
  onRefresh: () => Promise<unknown>
  emptyText: string
}

/** Posts or workouts from the newest on; only those in sight are drawn. */
export function FeedList(props: FeedListProps) {
  const { label, top, isLoaded, firstPage, onLoad, onRefresh } = props
  const failure = useFailure(firstPage)
  const content = useRef<HTMLDivElement>(null)

  if (!isLoaded)
    return (
      <div className={styles.middle}>
        <HXLoadingState failure={failure} onRetry={onLoad} />
      </div>
    )
  return (
    <PullToRefresh label={label} onRefresh={onRefresh}>
      <div ref={content} className={styles.content}>
        {top}
        <Entries {...props} content={content} />
        <End {...props} />
      </div>
    </PullToRefresh>
  )
}

interface EntriesProps extends Pick<FeedListProps, 'ids' | 'item'> {
  content: RefObject<HTMLDivElement | null>
}

function Entries({ ids, item, content }: EntriesProps) {
  const shown = useCalmIds(ids, content)
  return (
    <LongColumn
      rows={shown}
      keyOf={(id) => id}
      usualHeight={220}
      draw={(id) => (
        <div className={styles.entry}>
          <Boundary failed={<p className={styles.broken}>This can’t be shown.</p>}>{item(id)}</Boundary>
        </div>
      )}
    />
  )
}

/** Loads what follows before it comes into sight. */
function End({ ids, hasMore, nextPage, onLoadMore, emptyText }: FeedListProps) {
  const isLoading = usePending(nextPage)
  const failure = useFailure(nextPage)
  const isDue = hasMore && !isLoading && !failure
  const place = useNearEnd({ isDue, reach: 3 * window.innerWidth, onNear: onLoadMore })

  return (
    <div ref={place} className={ids.length === 0 ? styles.middle : styles.end}>
      {isLoading && <HXLoadingIndicator />}
      {failure && <HXFailedState message={failure.message} onRetry={onLoadMore} />}
      {ids.length === 0 && !hasMore && <HXEmptyState message={emptyText} />}
    </div>
  )
}

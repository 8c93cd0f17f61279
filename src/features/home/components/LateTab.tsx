import { useEffect, useSyncExternalStore } from 'react'
import { LoadingIndicatorPage } from '../../../design/views/LoadingIndicatorPage'
import type { Page } from '../../../navigation'
import { BrokenTab } from './BrokenTab'

/**
 * A tab whose code comes when it is first shown. Unlike with React's `lazy`, what couldn't be loaded is as soon as the line
 * is back, and can be tried again.
 */
export function LateTab({ page }: { page: Page }) {
  const state = useSyncExternalStore(page.watch, page.state)
  useEffect(() => void page.load(), [page])
  if (state.status === 'loading') return <LoadingIndicatorPage />
  if (state.status === 'failed') return <BrokenTab onRetry={() => void page.load()} />
  return <state.Component />
}

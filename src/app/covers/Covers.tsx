import { type ReactNode, Suspense } from 'react'
import { LoadingIndicatorPage } from '../../design/views/LoadingIndicatorPage'
import { late } from '../../lib/late'
import { useLayer } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import type { AppState } from '../../store/state'
import styles from './Covers.module.css'
import { NoInternet } from './NoInternet'

/** What keeps the user from the pages, most important first. */
const covers = [
  {
    isDue: ({ auth }: AppState) => auth.recentlyDeleted,
    Page: late(() => import('../../features/auth/AccountIsDeletedPage')),
  },
  // Not lazy: it couldn’t be loaded when it is due.
  { isDue: ({ isConnected }: AppState) => !isConnected, Page: NoInternet },
  {
    isDue: ({ needsUpdate }: AppState) => needsUpdate,
    Page: late(() => import('./ForceUpdatePage')),
  },
]

const stay = () => undefined

/** Lies over the pages when they can't be used; they stay below as they were, half-typed texts included. */
export function Covers({ children }: { children: ReactNode }) {
  const index = useAppSelector((state) => covers.findIndex(({ isDue }) => isDue(state)))
  const Page = covers[index]?.Page
  // “Back” would close pages that nobody sees.
  useLayer(Page !== undefined, stay)
  return (
    <>
      <div className={styles.pages} inert={Page !== undefined}>
        {children}
      </div>
      {Page && (
        <div className={styles.cover}>
          <Suspense fallback={<LoadingIndicatorPage />}>
            <Page />
          </Suspense>
        </div>
      )}
    </>
  )
}

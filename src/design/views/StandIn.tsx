import { type ReactNode, useSyncExternalStore } from 'react'
import { useNavigation } from '../../navigation'
import { HXAppBar } from './HXAppBar'
import { Page } from './Page'
import styles from './StandIn.module.css'

/** What is seen until a page can be. It has a way back, too: an iPhone has no button for that. */
export function StandIn({ children }: { children: ReactNode }) {
  const { stack, back } = useNavigation()
  const canGoBack = useSyncExternalStore(stack.watch, () => stack.isCovered || stack.open.length > 1)
  return (
    <Page>
      {canGoBack && <HXAppBar onBack={back} />}
      <div className={styles.content}>{children}</div>
    </Page>
  )
}

import { type ReactNode, useEffect, useState, useSyncExternalStore } from 'react'
import { NavigationContext } from './hooks'
import type { Navigation } from './navigation'
import styles from './navigation.module.css'
import { PageFrame, type Placeholders } from './PageFrame'

interface Props extends Placeholders {
  navigation: Navigation
}

/** Draws the open pages. It fills the nearest positioned element. */
export function NavigationView({ navigation, loading, failed }: Props) {
  const { stack } = navigation
  const drawn = useSyncExternalStore(stack.watch, () => stack.drawn)
  const hasFailed = useSyncExternalStore(stack.watch, () => stack.hasFailed)
  const isCovered = useSyncExternalStore(stack.watch, () => stack.isCovered)
  useEffect(() => navigation.connect(), [navigation])

  let instead: ReactNode
  if (hasFailed) instead = failed(() => void navigation.start())
  else if (drawn.length === 0) instead = loading
  return (
    <NavigationContext value={navigation}>
      <div className={styles.stack}>
        {drawn.map((each) => (
          <PageFrame key={each.page.key} {...each} loading={loading} failed={failed} />
        ))}
        {instead}
        {isCovered && <div className={`${styles.page} ${styles.opaque}`}>{loading}</div>}
      </div>
      <Announcement navigation={navigation} />
    </NavigationContext>
  )
}

/** Says the title of the page on top. */
function Announcement({ navigation: { stack } }: { navigation: Navigation }) {
  const title = useSyncExternalStore(stack.watch, () => stack.top?.title ?? '')
  const [appTitle] = useState(document.title)
  useEffect(() => {
    document.title = title || appTitle
  }, [title, appTitle])
  return (
    <div className={styles.announcement} role="status">
      {title}
    </div>
  )
}

import { lazy, Suspense, useEffect, useState } from 'react'
import { LoadingIndicatorPage } from '../../design/views/LoadingIndicatorPage'
import { type HomeTab, SetHomeDrawer, SetTab } from '../../features/home/home'
import { selectRole } from '../../features/memberships/membershipsSelectors'
import { Kept, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import styles from './HomePage.module.css'
import { HXNavigationBar } from './HXNavigationBar'
import { pageOf, type TabPage, tabsFor } from './tabs'

const AppDrawer = lazy(() => import('./AppDrawer'))

/** Where a member is day to day: the tabs of the selected team, and the menu of teams. */
export default function HomePage() {
  usePageTitle('Halvex')
  const dispatch = useAppDispatch()
  const role = useAppSelector(selectRole)
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const tab = useAppSelector(({ navigation }) => navigation.homeTab)
  const pages = tabsFor(role)
  const shown = pageOf(pages, tab)?.tab ?? tab
  return (
    <div className={styles.page}>
      {/* Nothing of one team stays on the tabs of the next. */}
      <Tabs key={groupId} pages={pages} shown={shown} openDrawer={() => dispatch(SetHomeDrawer(true))} />
      {pages.length > 1 && (
        <HXNavigationBar pages={pages} selected={shown} onSelect={(next) => dispatch(SetTab(next))} />
      )}
      <Drawer />
    </div>
  )
}

/** The menu's code comes once the tab has had its time to load, or as soon as somebody opens it. */
function Drawer() {
  const isOpen = useAppSelector(({ navigation }) => navigation.homeDrawerOpen)
  const [isDue, setDue] = useState(false)
  useEffect(() => {
    const wait = setTimeout(() => setDue(true), 1000)
    return () => clearTimeout(wait)
  }, [])
  if (isOpen && !isDue) setDue(true)
  return (
    isDue && (
      <Suspense>
        <AppDrawer />
      </Suspense>
    )
  )
}

interface TabsProps {
  pages: readonly TabPage[]
  shown: HomeTab
  openDrawer: () => void
}

/** Each tab is built when it is first shown, and kept as it was left. */
function Tabs({ pages, shown, openDrawer }: TabsProps) {
  const [visited, setVisited] = useState<readonly HomeTab[]>([shown])
  if (!visited.includes(shown)) setVisited([...visited, shown])
  return (
    <main className={styles.tabs}>
      {pages
        .filter(({ tab }) => visited.includes(tab))
        .map(({ tab, Page }) => (
          <div key={tab} className={`${styles.tab} ${tab === shown ? styles.shown : ''}`}>
            <Kept shown={tab === shown}>
              <Suspense fallback={<LoadingIndicatorPage />}>
                <Page openDrawer={openDrawer} />
              </Suspense>
            </Kept>
          </div>
        ))}
    </main>
  )
}

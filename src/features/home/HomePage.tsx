import { type CSSProperties, Suspense, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { useHasPassed } from '../../design/useHasPassed'
import { useOnReturn } from '../../design/useOnReturn'
import { LoadingIndicatorPage } from '../../design/views/LoadingIndicatorPage'
import { Page } from '../../design/views/Page'
import { late } from '../../lib/late'
import { Boundary, Kept, useLayer, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../store/hooks'
import { reselectChats } from '../chats/chatsOperations'
import { selectRole } from '../memberships/membershipsSelectors'
import { ResumeSubmissions } from '../outbox/outboxOperations'
import { BrokenTab } from './components/BrokenTab'
import { FirstTab } from './components/FirstTab'
import { HXNavigationBar } from './components/HXNavigationBar'
import styles from './HomePage.module.css'
import { type HomeTab, SetTab } from './home'
import { ActionPostingMenuRoute } from './homeRoutes'
import { pageOf, type TabPage, tabsFor } from './tabs'
import { useHomeArrivals } from './useHomeArrivals'

const AppDrawer = late(() => import('./components/AppDrawer'))

/** Where a member is day to day: the tabs of the selected team, and the menu of teams. */
export default function HomePage() {
  usePageTitle('Halvex')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const role = useAppSelector(selectRole)
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const tab = useAppSelector(({ home }) => home.tab)
  const pages = tabsFor(role)
  const shown = pageOf(pages, tab)?.tab ?? tab
  useHomeArrivals()
  useSharedContent()
  useOnReturn(() => void dispatch(ResumeSubmissions()))

  const select = (next: HomeTab) => {
    if (next === 'chats' && tab === 'chats') dispatch(reselectChats())
    else dispatch(SetTab(next))
  }
  return (
    <Page>
      {/* Before the tabs, so that "back" closes first what lies over one of them. */}
      <BackToFirstTab first={pages[0]?.tab} shown={shown} />
      {/* Before the feed, which has no end for the keyboard. The style puts it below. */}
      <HXNavigationBar
        pages={pages}
        selected={shown}
        onSelect={select}
        onPost={role === 'supporter' ? undefined : () => void navigate.push(ActionPostingMenuRoute)}
      />
      {/* Nothing of one team stays on the tabs of the next. */}
      <Tabs key={groupId} pages={pages} shown={shown} />
      <Drawer />
    </Page>
  )
}

/** "Back" leads from every tab to the first one, and only from there out of the app. */
function BackToFirstTab({ first, shown }: { first: HomeTab | undefined; shown: HomeTab }) {
  const dispatch = useAppDispatch()
  useLayer(first !== undefined && shown !== first, () => first && void dispatch(SetTab(first)), {
    ignoresEscape: true,
  })
  return null
}

/** Opens content that other apps share. It waits for the home page while somebody signs in. */
function useSharedContent() {
  const navigation = useNavigation()
  const store = useAppStore()
  const { sharedContent, settings, crashReports } = useAppServices()
  useEffect(
    () =>
      sharedContent.listen((item) =>
        import('./receiveShared')
          .then(({ receiveShared }) =>
            receiveShared(item, { store, navigation, linkHost: settings.linkHost }),
          )
          .catch(crashReports.report),
      ),
    [sharedContent, settings, crashReports, store, navigation],
  )
}

/** The menu's code comes once the tab has had its time to load, or as soon as somebody opens it. */
function Drawer() {
  const isOpen = useAppSelector(({ home }) => home.isDrawerOpen)
  const [wasOpen, setWasOpen] = useState(false)
  if (isOpen && !wasOpen) setWasOpen(true)
  const isDue = useHasPassed(1000) || wasOpen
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
}

/** Each tab is built when it is first shown, and kept as it was left. */
function Tabs({ pages, shown }: TabsProps) {
  const { reload } = useNavigation()
  const [visited, setVisited] = useState<readonly HomeTab[]>([shown])
  if (!visited.includes(shown)) setVisited([...visited, shown])
  // The others' code comes once the first one has had its time to load, so that a tap finds it.
  const isDue = useHasPassed(1000)
  useEffect(() => {
    if (isDue) for (const { load } of pages) void load?.()
  }, [isDue, pages])

  // A button on one tab can lead to another; the focus goes along, for it would be lost with the tab that is left.
  const main = useRef<HTMLElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it follows the tab
  useLayoutEffect(() => {
    if (main.current?.contains(document.activeElement)) main.current.focus({ preventScroll: true })
  }, [shown])
  return (
    <main ref={main} className={styles.tabs} tabIndex={-1}>
      {pages
        .filter(({ tab }) => visited.includes(tab))
        .map(({ tab, content, width }) => {
          const page = (
            <Boundary failed={<BrokenTab onRetry={reload} />}>
              <Suspense fallback={<LoadingIndicatorPage />}>{content}</Suspense>
            </Boundary>
          )
          return (
            <div
              key={tab}
              className={`${styles.tab} ${tab === shown ? styles.shown : ''}`}
              style={{ '--page-width': width } as CSSProperties}
            >
              <Kept shown={tab === shown}>{tab === pages[0]?.tab ? <FirstTab>{page}</FirstTab> : page}</Kept>
            </div>
          )
        })}
    </main>
  )
}

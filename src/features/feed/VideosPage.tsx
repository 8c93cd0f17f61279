import Tab from '@mui/material/Tab'
import Tabs from '@mui/material/Tabs'
import { useLayoutEffect, useRef, useState } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type VideoList, videoListKey } from '../announcements/announcement'
import { ListAnnouncements } from '../announcements/announcementsOperations'
import { hasMoreVideos } from '../announcements/announcementsSelectors'
import { selectGroupId } from '../groups/groupsSelectors'
import { selectUser } from '../users/usersSelectors'
import { FeedItem } from './components/FeedItem'
import { FeedList } from './components/FeedList'
import type { VideosRoute } from './feedRoutes'
import { selectVideoPosts } from './feedSelectors'
import styles from './VideosPage.module.css'

/** The videos in which somebody is tagged, those that they posted, and all of the team's. */
const views = ['tagged', 'posted', 'team'] as const

export default function VideosPage({ startingTab = 'posted', ...args }: ArgsOf<typeof VideosRoute>) {
  const navigate = useNavigation()
  const viewer = useAppSelector(({ auth }) => auth.userId ?? 0)
  const selectedGroup = useAppSelector(selectGroupId)
  const { uid = viewer, groupId = selectedGroup } = args
  const name = useAppSelector((state) => selectUser(state, uid)?.firstName)
  const title = uid === viewer ? 'My Videos' : name ? `${name}'s Videos` : 'Videos'
  usePageTitle(title)
  const { pager, view, show, onScroll } = usePager(startingTab)
  const lists: Readonly<Record<(typeof views)[number], VideoList>> = {
    tagged: { groupId, taggedInUid: uid },
    posted: { groupId, uid },
    team: { groupId },
  }
  const labels = { tagged: name ?? 'Tagged', posted: 'Posts', team: 'Team' }
  return (
    <Page width="var(--feed-width)">
      <HXAppBar
        title={title}
        onBack={navigate.back}
        bottom={
          <Tabs className={styles.tabs} variant="fullWidth" value={view} onChange={(_, next) => show(next)}>
            {views.map((each) => (
              <Tab key={each} value={each} label={labels[each]} className={styles.tab} />
            ))}
          </Tabs>
        }
      />
      <main ref={pager} className={styles.pager} onScroll={onScroll}>
        {views.map((each) => (
          <div key={each} className={styles.view} inert={each !== view}>
            <VideoFeedTab list={lists[each]} isShown={each === view} />
          </div>
        ))}
      </main>
    </Page>
  )
}

type View = (typeof views)[number]

/** Views side by side, which a finger or a tab moves. */
function usePager(start: View) {
  const pager = useRef<HTMLElement>(null)
  const [view, setView] = useState(start)
  const wait = useRef<ReturnType<typeof setTimeout>>(undefined)
  const moveTo = (next: View, behavior: ScrollBehavior) =>
    pager.current?.scrollTo({ left: views.indexOf(next) * pager.current.clientWidth, behavior })
  // biome-ignore lint/correctness/useExhaustiveDependencies: only where it begins
  useLayoutEffect(() => void moveTo(start, 'instant'), [])
  return {
    pager,
    view,
    show(next: View) {
      setView(next)
      moveTo(next, 'smooth')
    },
    /** Once it rests. */
    onScroll() {
      clearTimeout(wait.current)
      wait.current = setTimeout(() => {
        const { scrollLeft = 0, clientWidth = 1 } = pager.current ?? {}
        setView((before) => (clientWidth ? views[Math.round(scrollLeft / clientWidth)] : before) ?? before)
      }, 100)
    },
  }
}

function VideoFeedTab({ list, isShown }: { list: VideoList; isShown: boolean }) {
  const dispatch = useAppDispatch()
  const key = videoListKey(list)
  const ids = useAppSelector((state) => selectVideoPosts(state, key))
  const hasMore = useAppSelector((state) => hasMoreVideos(state, list))
  const load = (refresh: boolean) => dispatch(ListAnnouncements({ ...list, refresh }))
  const { reload } = useLoaded(ListAnnouncements, isShown && { ...list, refresh: true })
  return (
    <FeedList
      label="Videos"
      ids={ids ?? []}
      item={(announcementId) => <FeedItem announcementId={announcementId} />}
      isLoaded={ids !== undefined}
      hasMore={hasMore}
      firstPage={ListAnnouncements.pendingId({ ...list, refresh: true })}
      nextPage={ListAnnouncements.pendingId({ ...list, refresh: false })}
      onLoad={reload}
      onLoadMore={() => void load(false)}
      onRefresh={() => load(true)}
      emptyText="No videos logged."
    />
  )
}

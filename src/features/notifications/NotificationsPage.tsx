import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { IconButton } from '../../design/buttons/IconButton'
import { BellOffIcon, SettingsIcon } from '../../design/icons'
import { useElement } from '../../design/useElement'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useNearEnd } from '../../design/views/useNearEnd'
import { useToday } from '../../lib/useNow'
import { useLeaveGuard, useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore, useFailure, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { usePeople } from '../users/usePeople'
import { NotificationsHeader } from './components/NotificationsHeader'
import { NotificationTile } from './components/NotificationTile'
import styles from './NotificationsPage.module.css'
import type { Notification } from './notification'
import {
  GetUnreadNotificationCount,
  ListNotifications,
  ListNotificationsMore,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'
import { NotificationSettingsRoute } from './notificationsRoutes'
import {
  hasMoreNotifications,
  selectGroupedNotifications,
  selectNotifications,
  selectUnreadNotifications,
} from './notificationsSelectors'
import { openNotification } from './openNotification'

/** The user's notifications in the selected team, but for messages and posts. Leaving the page marks them as read. */
export default function NotificationsPage() {
  usePageTitle('Notifications')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const { getState } = useAppStore()
  const markAsRead = () => {
    const times = selectNotifications(getState()).map(({ createdAt }) => createdAt)
    const until = Math.max(...times)
    if (groupId !== undefined && times.length > 0)
      void dispatch(ReadNotifications({ groupId, excludedTypes: ['message', 'post'], until }))
    return true
  }
  useLeaveGuard(markAsRead, { hasChanges: false })

  return (
    <Page width="720px">
      <HXAppBar
        title="Notifications"
        centered
        onBack={navigate.back}
        actions={
          <IconButton
            aria-label="Notification settings"
            onClick={() => void navigate.push(NotificationSettingsRoute)}
          >
            <SettingsIcon />
          </IconButton>
        }
      />
      <NotificationsList />
    </Page>
  )
}

function NotificationsList() {
  const dispatch = useAppDispatch()
  const today = useToday()
  const sections = useAppSelector((state) => selectGroupedNotifications(state, today))
  const goesOn = useAppSelector(hasMoreNotifications)
  const [content, ref] = useElement()
  const scroller = content?.parentElement
  useLoaded(GetUnreadNotificationCount)
  // Further down the list stays as it was, also after a return from a notification.
  const { failure, reload } = useLoaded(ListNotifications, useIsAtTop(scroller) && { refresh: true })
  const unread = useAppSelector(selectUnreadNotifications)
  const isMarking = usePending(UpdateNotification)
  const lastUnread = useRef(unread)
  const followCount = useEffectEvent(() => {
    // Some were read on another device, or are gone with what they told of.
    if (unread < lastUnread.current && !isMarking) reload()
    lastUnread.current = unread
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: says when
  useEffect(() => followCount(), [unread])
  const isLoading = usePending(ListNotifications)

  if (sections.length === 0 && (isLoading || failure))
    return (
      <div className={styles.loading}>
        <HXLoadingState failure={failure} onRetry={reload} />
      </div>
    )
  return (
    <PullToRefresh label="Notifications" onRefresh={() => dispatch(ListNotifications({ refresh: true }))}>
      <div ref={ref} className={styles.content}>
        {sections.length > 0 && <NotificationsHeader />}
        {scroller && <Rows scroller={scroller} />}
        {sections.length > 0 && <HXDivider />}
        {sections.length === 0 && !goesOn && <NoNotifications />}
        <NextPage />
      </div>
    </PullToRefresh>
  )
}

function useIsAtTop(scroller: HTMLElement | null | undefined): boolean {
  const [isAtTop, setAtTop] = useState(true)
  useEffect(() => {
    const look = () => scroller && setAtTop(scroller.scrollTop < scroller.clientHeight / 2)
    scroller?.addEventListener('scroll', look, { passive: true })
    return () => scroller?.removeEventListener('scroll', look)
  }, [scroller])
  return isAtTop
}

function Rows({ scroller }: { scroller: HTMLElement }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const store = useAppStore()
  const today = useToday()
  const sections = useAppSelector((state) => selectGroupedNotifications(state, today))
  const users = useAppSelector(({ users }) => users)
  const workouts = useAppSelector((state) => state.workouts.workouts)
  const { isTop } = usePage()
  const [opened, setOpened] = useState<number>()

  async function open(notification: Notification) {
    if (opened !== undefined) return
    setOpened(notification.id)
    await openNotification(notification, { store, dispatch, navigate })
    setOpened(undefined)
  }

  const rows = sections.flatMap(({ name, notifications }) => [name, ...notifications])
  usePeople(rows.flatMap((row) => (typeof row === 'string' ? [] : (row.senderId ?? []))))
  return (
    <Virtuoso
      customScrollParent={scroller}
      data={rows}
      increaseViewportBy={400}
      initialItemCount={Math.min(rows.length, 20)}
      computeItemKey={(_, row) => (typeof row === 'string' ? row : row.id)}
      itemContent={(_, row) => {
        if (typeof row === 'string') return <h2 className={styles.section}>{row}</h2>
        const { data, senderId = 0 } = row
        return (
          <NotificationTile
            notification={row}
            sender={users[senderId]}
            isOpening={row.id === opened && isTop}
            workout={data.runtimeType === 'workoutShare' ? workouts[data.workoutId] : undefined}
            onTap={(tapped) => void open(tapped)}
            onRead={({ id }) => void dispatch(UpdateNotification({ id }))}
          />
        )
      }}
    />
  )
}

/** Stands at the end of the list, and loads what follows before it comes into sight. */
function NextPage() {
  const dispatch = useAppDispatch()
  const isLoading = usePending(ListNotificationsMore)
  const failure = useFailure(ListNotificationsMore)
  const isBeginningAnew = usePending(ListNotifications)
  const isDue = useAppSelector(hasMoreNotifications) && !isLoading && !isBeginningAnew && !failure
  const load = () => void dispatch(ListNotificationsMore({ refresh: false }))
  const place = useNearEnd({ isDue, reach: 1600, onNear: load })
  return (
    <div ref={place} className={styles.middle}>
      {(isLoading || failure) && <HXLoadingState failure={failure} onRetry={load} />}
    </div>
  )
}

const NoNotifications = () => (
  <div className={styles.empty}>
    <BellOffIcon />
    <p>{'Looks like you don’t have\nany notifications right now'}</p>
  </div>
)

import IconButton from '@mui/material/IconButton'
import { useEffect, useState } from 'react'
import { Virtuoso } from 'react-virtuoso'
import { BellOffIcon, SettingsIcon } from '../../design/icons'
import { useElement } from '../../design/useElement'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXDivider } from '../../design/views/HXDivider'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useNearEnd } from '../../design/views/useNearEnd'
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
import { hasMore, selectGroupedNotifications, showsTooManyUnread } from './notificationsSelectors'
import { openNotification } from './openNotification'

/** What the user was told of in the selected team, besides messages and posts. Leaving it marks all that as read. */
export default function NotificationsPage() {
  usePageTitle('Notifications')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)

  // Once: whoever comes back from a notification finds the list as they left it.
  useEffect(() => {
    if (groupId !== undefined) void dispatch(ListNotifications({ refresh: true }))
  }, [dispatch, groupId])
  useLeaveGuard(() => {
    if (groupId !== undefined)
      void dispatch(ReadNotifications({ groupId, excludedTypes: ['message', 'post'] }))
    return true
  })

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
  const isLoading = usePending(ListNotifications)
  const failure = useFailure(ListNotifications)
  const sections = useAppSelector(selectGroupedNotifications)
  useLoaded(GetUnreadNotificationCount)
  // Some were read on another device, or are gone with what they told of.
  const isMarking = usePending(UpdateNotification)
  const isOld = useAppSelector(showsTooManyUnread) && !isMarking
  useLoaded(ListNotificationsMore, isOld && { refresh: true })
  const goesOn = useAppSelector(hasMore)
  const [content, ref] = useElement()
  const scroller = content?.parentElement

  if (isLoading)
    return (
      <div className={styles.loading}>
        <HXLoadingIndicator />
      </div>
    )
  if (failure && sections.length === 0)
    return (
      <div className={styles.middle}>
        <HXFailedState
          message={failure.message}
          onRetry={() => void dispatch(ListNotifications({ refresh: true }))}
        />
      </div>
    )
  return (
    <PullToRefresh label="Notifications" onRefresh={() => dispatch(ListNotificationsMore({ refresh: true }))}>
      <div ref={ref} className={styles.content}>
        {sections.length > 0 && <NotificationsHeader />}
        {scroller && <Rows scroller={scroller} />}
        {sections.length > 0 && <HXDivider />}
        {sections.length === 0 && !goesOn && <NoNotifications />}
        {scroller && <NextPage scroller={scroller} />}
      </div>
    </PullToRefresh>
  )
}

function Rows({ scroller }: { scroller: HTMLElement }) {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const store = useAppStore()
  const sections = useAppSelector(selectGroupedNotifications)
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
function NextPage({ scroller }: { scroller: HTMLElement }) {
  const dispatch = useAppDispatch()
  const isLoading = usePending(ListNotificationsMore)
  const failure = useFailure(ListNotificationsMore)
  const isDue = useAppSelector(hasMore) && !isLoading && !failure
  const load = () => void dispatch(ListNotificationsMore({ refresh: false }))
  const place = useNearEnd({ scroller, isDue, reach: 1600, onNear: load })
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

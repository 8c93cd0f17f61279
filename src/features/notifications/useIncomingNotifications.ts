import { useCallback, useEffect, useEffectEvent, useRef } from 'react'
import { useOnReturn } from '../../design/useOnReturn'
import { arrived } from '../../lib/late'
import { type ArgsOf, useNavigation } from '../../navigation'
import { openPushes } from '../../platform/openPushes'
import { useAppDispatch, useAppSelector, useAppServices, useAppStore } from '../../store/hooks'
import { CommentsRoute } from '../comments/commentsRoutes'
import { showNotificationBanner } from './components/NotificationBanner'
import { type IncomingContext, incomingNotifications } from './incomingNotifications'
import { catchUp } from './notificationsOperations'

/**
 * Keeps the app up to date with what happens elsewhere, for as long as the home page is there. Returns whether
 * a tapped notification has just led away from it, so that nothing pops up over what it opened; it says so once.
 */
export function useIncomingNotifications(
  home: Pick<IncomingContext, 'refreshFeed' | 'completeWorkout'> = {},
): () => boolean {
  const store = useAppStore()
  const dispatch = useAppDispatch()
  const services = useAppServices()
  const navigate = useNavigation()
  const uid = useAppSelector(({ auth }) => auth.userId)
  const hasOpened = useRef(false)

  const latest = useEffectEvent(() => home)
  const follow = useEffectEvent(() =>
    incomingNotifications({
      store,
      dispatch,
      navigate,
      isHomeVisible: () =>
        document.visibilityState === 'visible' && navigate.stack.top?.route.name === 'HomeRoute',
      areCommentsOpen(announcementId) {
        const { route, args } = navigate.stack.top ?? {}
        return (
          route === CommentsRoute && (args as ArgsOf<typeof CommentsRoute>).announcementId === announcementId
        )
      },
      showBanner: showNotificationBanner,
      onOpen: () => {
        hasOpened.current = true
      },
      refreshFeed: () => latest().refreshFeed?.(),
      completeWorkout: home.completeWorkout && ((workout) => latest().completeWorkout?.(workout)),
    }),
  )
  useEffect(() => {
    if (uid === undefined) return
    const stop = arrived(() => openPushes(services)).then((pushes) => pushes.listen(uid, follow()))
    return () => void stop.then((end) => end())
  }, [services, uid])

  // Another device may have read something while this one slept.
  useOnReturn(() => dispatch(catchUp()))

  return useCallback(() => {
    const opened = hasOpened.current
    hasOpened.current = false
    return opened
  }, [])
}

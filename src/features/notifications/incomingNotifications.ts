import { wait } from '../../lib/wait'
import type { PushListeners, PushMessage } from '../../platform/pushes'
import { catchUpOnChats, GetChats, SetUnread } from '../chats/chatsOperations'
import { selectCurrentChat } from '../chats/chatsSelectors'
import { GetMessage } from '../chats/messagesOperations'
import { GetComments } from '../comments/commentsOperations'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import { GetWorkout } from '../workouts/workoutsOperations'
import { isKept, type Notification } from './notification'
import { readCounts, readNotification } from './notificationJson'
import {
  catchUp,
  GetNotificationSuccessful,
  GetUnreadNotificationCount,
  HeardOfReading,
  isKnown,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'
import { NotificationsRoute } from './notificationsRoutes'
import { type OpenContext, openNotification } from './openNotification'

export interface IncomingContext extends OpenContext {
  /** Whether the app is in front, with no page over the home page. */
  readonly isHomeVisible: () => boolean
  /** Whether the comments on a post lie over all other pages. */
  readonly areCommentsOpen?: (announcementId: number) => boolean
  /** Shows over any page what was pushed. */
  readonly showBanner: (banner: { title: string; body?: string; onTap: () => void }) => void
  /** Told when a tapped notification leads away from the home page. */
  readonly onOpen: () => void
  /** Loads the feed of the selected team afresh. */
  readonly refreshFeed?: () => void
  /** Offers to complete a workout that came from a watch or a logbook. */
  readonly completeWorkout?: (args: { workoutId: number; notificationId: number }) => void
}

/** Waits 5 s at the most; nothing when that wasn't enough. */
const soon = <Value>(value: Promise<Value>): Promise<Value | undefined> =>
  Promise.race([value.catch(() => undefined), wait(5000).then(() => undefined)])

/** Follows notifications that come in, or are tapped in the phone's list. */
export function incomingNotifications(context: IncomingContext): PushListeners {
  const { store, dispatch, isHomeVisible, showBanner, onOpen, refreshFeed, completeWorkout } = context
  const { getState } = store

  const isInFront = (tab: 'chats' | 'feed') => isHomeVisible() && getState().home.tab === tab
  const isInSelectedTeam = ({ groupId }: Notification) => groupId === getState().groups.selectedGroup

  /** Whether the user is looking at what the notification tells of. */
  function isSeen(notification: Notification): boolean {
    const { data } = notification
    if (data.runtimeType === 'message' || data.runtimeType === 'like')
      return isInFront('chats') && data.chatId === selectCurrentChat(getState())
    return data.runtimeType === 'post' && isInFront('feed') && isInSelectedTeam(notification)
  }

  /** Counts what is new, unless the user sees it. */
  function take(json: unknown): Notification | undefined {
    const notification = readNotification(json)
    // This phone may have been somebody else's.
    if (!notification || notification.uid !== getState().auth.userId) return undefined
    if (!isKept(notification) || isKnown(getState(), notification)) return notification
    const { groupId, type, data, createdAt: until } = notification
    const isRead = type !== 'like' && isSeen(notification)
    dispatch(GetNotificationSuccessful({ ...notification, read: isRead }))
    if (isRead && groupId !== undefined)
      void dispatch(
        ReadNotifications({ groupId, type, chatId: 'chatId' in data ? data.chatId : undefined, until }),
      )
    return notification
  }

  async function open(notification: Notification) {
    const { id, data } = notification
    if (data.runtimeType === 'comment' && context.areCommentsOpen?.(data.announcementId))
      return void dispatch(UpdateNotification({ id }))
    onOpen()
    const isOpened = await openNotification(notification, context)
    // Coaches aren't in every chat, but the list has the words that were reported.
    if (!isOpened && data.runtimeType === 'report') await context.navigate.push(NotificationsRoute)
  }

  /** Whether the notification shares an imported workout, which its owner is then asked to complete. */
  async function offerToComplete({ id, data }: Notification): Promise<boolean> {
    if (data.runtimeType !== 'workoutShare' || !completeWorkout) return false
    const { workoutId } = data
    const load = () => dispatch(GetWorkout({ workoutId })).unwrap()
    const workout = getState().workouts.workouts[workoutId] ?? (await soon(load()))
    if (!workout?.integrationType) return false
    completeWorkout({ workoutId, notificationId: id })
    return true
  }

  function followRoles({ data }: Notification) {
    void dispatch(GetChats())
    if (data.runtimeType === 'user' && data.userId === getState().auth.userId)
      void dispatch(ListUserMemberships())
  }

  /** Brings the chats in line with a message that is new or has changed, and with the change that it may tell of. */
  async function followChat(notification: Notification) {
    const { data, groupId } = notification
    if (data.runtimeType !== 'message') return
    const { messageId: id, infoType } = data
    const hasTeamChanged = infoType === 'userJoinedTeam' || infoType === 'userLeftTeam'
    // A member who leaves the team leaves its chats, which may be named after them.
    const hasChatChanged = infoType && infoType !== 'userJoinedTeam'
    // Only where its members are shown already.
    if (hasTeamChanged && groupId !== undefined && getState().groups.groupUsers[groupId])
      void dispatch(ListGroupUsers({ groupId }))
    const loaded = await dispatch(GetMessage({ id }))
    const isGone = GetMessage.fulfilled.match(loaded) && loaded.payload.isRemoved
    // A message that is gone may have been unread.
    if (hasChatChanged || isGone) {
      void dispatch(GetUnreadNotificationCount())
      if (isInSelectedTeam(notification)) dispatch(catchUpOnChats())
    }
  }

  return {
    onMessage({ notification: json, alert }: PushMessage) {
      const notification = take(json)
      if (!notification) return
      const { type, data, title, body, imageUrl } = notification
      // The app is asked before anything is loaded, which may change the answer.
      const seen = isSeen(notification)
      void offerToComplete(notification)
      if (type === 'post') refreshFeed?.()
      if (data.runtimeType === 'like' && data.type === 'message')
        void dispatch(GetMessage({ id: data.parentId }))
      // Only where some are shown already.
      if (data.runtimeType === 'comment' && getState().comments.commentsByAnnouncement[data.announcementId])
        void dispatch(GetComments({ announcementId: data.announcementId }))
      if (type === 'user' && isInSelectedTeam(notification)) followRoles(notification)
      if (seen || !alert || !(title || body || imageUrl)) return
      showBanner({ title: alert.title ?? '', body: alert.body, onTap: () => void open(notification) })
    },

    async onOpened({ notification: json }) {
      const notification = take(json)
      if (!notification) return
      if (!(await offerToComplete(notification))) await open(notification)
    },

    onChatMessage(json) {
      const notification = take(json)
      if (notification) void followChat(notification)
    },

    onRead(json) {
      const counts = readCounts(json)
      if (!counts) return
      dispatch(HeardOfReading(counts.unread))
      dispatch(SetUnread(counts.chats))
    },

    onMissed() {
      dispatch(catchUp())
      refreshFeed?.()
    },
  }
}

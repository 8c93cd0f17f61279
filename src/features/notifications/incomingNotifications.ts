import type { PushListeners, PushMessage } from '../../platform/pushes'
import { GetChats, SetCurrentChat } from '../chats/chatsOperations'
import { selectCurrentChat } from '../chats/chatsSelectors'
import { GetMessage } from '../chats/messagesOperations'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import { GetWorkout } from '../workouts/workoutsOperations'
import { isKept, type Notification } from './notification'
import { readNotification } from './notificationJson'
import {
  GetNotificationSuccessful,
  isKnown,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'
import { type OpenContext, openNotification } from './openNotification'

export interface IncomingContext extends OpenContext {
  /** Whether no page lies over the home page. */
  readonly isHomeVisible: () => boolean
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
  Promise.race([
    value.catch(() => undefined),
    new Promise<undefined>((resolve) => setTimeout(resolve, 5000, undefined)),
  ])

/** What a notification does to the app when it comes in, or is tapped in the phone's list. */
export function incomingNotifications(context: IncomingContext): PushListeners {
  const { store, dispatch, isHomeVisible, showBanner, onOpen, refreshFeed, completeWorkout } = context
  const { getState } = store

  const isInFront = (tab: 'chats' | 'feed') => isHomeVisible() && getState().home.tab === tab
  const isInSelectedTeam = ({ groupId }: Notification) => groupId === getState().groups.selectedGroup

  /** Only what is for the user who is signed in: this phone may have been somebody else's. */
  function take(json: unknown): Notification | undefined {
    const notification = readNotification(json)
    if (notification?.uid !== getState().auth.userId) return undefined
    if (notification && isKept(notification) && !isKnown(getState(), notification))
      dispatch(GetNotificationSuccessful(notification))
    return notification
  }

  function markAsRead(notification: Notification) {
    if (isKept(notification)) void dispatch(UpdateNotification({ id: notification.id }))
  }

  async function open(notification: Notification) {
    onOpen()
    await openNotification(notification, context)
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

  /** Whether the user is looking at what the notification tells of. */
  function isSeen(notification: Notification): boolean {
    const { data } = notification
    const openChat = selectCurrentChat(getState())
    if (data.runtimeType === 'message') return isInFront('chats') && data.chatId === openChat
    if (data.runtimeType === 'like') return isInFront('chats') && data.chatId === openChat
    return data.runtimeType === 'post' && isInFront('feed') && isInSelectedTeam(notification)
  }

  function followRoles({ data }: Notification) {
    void dispatch(GetChats())
    if (data.runtimeType === 'user' && data.userId === getState().auth.userId)
      void dispatch(ListUserMemberships())
  }

  /** Brings the chats in line with a new message, and with the change that it may tell of. */
  function followChat({ data, groupId }: Notification) {
    if (data.runtimeType !== 'message') return
    const { messageId: id, chatId, infoType, addedOrRemovedUsers } = data
    const { auth, groups } = getState()
    void dispatch(GetMessage({ id }))
    if (groupId === undefined || groupId !== groups.selectedGroup) return
    if (infoType === 'userAdded' || infoType === 'userRemoved') void dispatch(GetChats())
    if (infoType === 'userJoinedTeam' || infoType === 'userLeftTeam')
      void dispatch(ListGroupUsers({ groupId }))
    if (infoType === 'userRemoved' && addedOrRemovedUsers.includes(auth.userId ?? 0)) {
      void dispatch(ReadNotifications({ groupId, type: 'message', chatId }))
      if (selectCurrentChat(getState()) === chatId) dispatch(SetCurrentChat())
    }
  }

  return {
    onMessage({ notification: json, alert }: PushMessage) {
      const notification = take(json)
      if (!notification) return
      const { type, title, body, imageUrl } = notification
      // As things are now, before anything is loaded.
      const seen = isSeen(notification)
      void offerToComplete(notification)
      if (type === 'post') refreshFeed?.()
      if (type === 'user' && isInSelectedTeam(notification)) followRoles(notification)
      if (seen) {
        if (type === 'post') markAsRead(notification)
        return
      }
      if (!alert || !(title || body || imageUrl)) return
      showBanner({ title: alert.title ?? '', body: alert.body, onTap: () => void open(notification) })
    },

    async onOpened({ notification: json }) {
      const notification = take(json)
      if (!notification) return
      if (!(await offerToComplete(notification))) await open(notification)
    },

    onChatMessage(json) {
      const notification = take(json)
      if (notification?.data.runtimeType !== 'message' || getState().home.tab !== 'chats') return
      followChat(notification)
      if (isSeen(notification)) markAsRead(notification)
    },
  }
}

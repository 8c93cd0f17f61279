import { FirebaseMessaging, type Notification } from '@capacitor-firebase/messaging'
import { collection, getFirestore, limit, onSnapshot, orderBy, query, where } from 'firebase/firestore'
import { now } from '../lib/now'
import { isPhone } from './device'
import { firebaseApp } from './firebase'
import type { Unsubscribe } from './inbox'
import type { Pushes, PushListeners, PushMessage } from './pushes'
import type { Settings } from './settings'

/** Pushes of Firebase Cloud Messaging on the phone, and the records of chat messages in Cloud Firestore everywhere. */
export function firebasePushes(settings: Settings): Pushes {
  const messaging = isPhone() ? FirebaseMessaging : undefined
  return {
    listen(uid, { onMessage, onOpened, ...records }) {
      const stops = [
        messaging?.addListener('notificationReceived', ({ notification }) => onMessage(read(notification))),
        messaging?.addListener('notificationActionPerformed', ({ notification }) =>
          onOpened(read(notification)),
        ),
      ].map(stopLater)
      stops.push(watchChatMessages(settings, uid, records))
      return () => {
        for (const stop of stops) stop()
      }
    },
    getToken: async () => (await messaging?.getToken())?.token,
    listenForTokens: (onToken) =>
      stopLater(messaging?.addListener('tokenReceived', ({ token }) => onToken(token))),
    deleteToken: async () => messaging?.deleteToken(),
    async requestPermission() {
      if (!messaging) return undefined
      const isGranted = ({ receive }: { receive: string }) => receive === 'granted'
      return isGranted(await messaging.checkPermissions()) || isGranted(await messaging.requestPermissions())
    },
    async setBadge(count) {
      const { Badge } = await import('@capawesome/capacitor-badge')
      const { isSupported } = await Badge.isSupported()
      if (isSupported) await Badge.set({ count })
    },
  }
}

const stopLater =
  (handle: Promise<{ remove(): Promise<void> }> | undefined): Unsubscribe =>
  () =>
    void handle?.then((listener) => listener.remove())

function read({ title, body, data }: Notification): PushMessage {
  const { object } = (data ?? {}) as { readonly object?: unknown }
  return {
    notification: typeof object === 'string' ? parse(object) : undefined,
    alert: title === undefined && body === undefined ? undefined : { title, body },
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Follows the user's newest records until the returned function is called, or the user may no longer read them. */
function watchChatMessages(
  settings: Settings,
  uid: number,
  { onChatMessage, onMissed }: Pick<PushListeners, 'onChatMessage' | 'onMissed'>,
): Unsubscribe {
  // The app's first answers may be as old as its start.
  const start = now() - Math.ceil(performance.now())
  let isOpen = false
  let wasAway = false
  return onSnapshot(
    query(
      collection(getFirestore(firebaseApp(settings)), 'env', settings.environment, 'notifications'),
      where('uid', '==', uid),
      where('type', '==', 'message'),
      where('createdAt_millis', '>=', start),
      orderBy('createdAt_millis', 'desc'),
      limit(40),
    ),
    // Tells also when the connection goes and comes: of a long break there may be more than the newest records.
    { includeMetadataChanges: true },
    (snapshot) => {
      const isAway = snapshot.metadata.fromCache
      const added = snapshot.docChanges().filter(({ type }) => type === 'added')
      // Some answers know of the first records already.
      const isFirst = !isAway && !isOpen
      isOpen ||= isFirst
      if ((wasAway && !isAway) || (isFirst && added.length > 0)) onMissed()
      wasAway = isAway
      if (!isFirst) for (const { doc } of added) onChatMessage(doc.data())
    },
    // After a sign-out nobody may read them any more; the next home page starts anew.
    () => {},
  )
}

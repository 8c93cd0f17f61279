import { wait } from '../../lib/wait'
import { isFlag, type LocalStore } from '../../platform/localStore'
import { openPushes } from '../../platform/openPushes'
import { deviceName } from '../../platform/pushes'
import { guestLoad, guestOperation } from '../../store/operation'
import type { GuestServices } from '../../store/state'
import { signedIn } from '../users/usersOperations'

/** Whether somebody gets pushes on this device, kept over restarts: their sign-in may end while the app is closed. */
const pushed = (localStore: LocalStore) => localStore.open('getsPushes', isFlag)
export const getsPushes = (localStore: LocalStore): boolean => pushed(localStore).get('device') === true

/** Lists the devices on which the user gets pushes, and sees to it that this one is among them. */
export const ListenForNotificationTokens = guestLoad(
  'ListenForNotificationTokens',
  async (_, { services }) => {
    const deviceToken = await (await openPushes(services)).getToken()
    if (deviceToken !== undefined) pushed(services.localStore).set('device', true)
    const tokens = await services.notificationTokens.list(deviceToken)
    if (deviceToken === undefined || tokens.some(({ isCurrent }) => isCurrent)) return tokens
    return [...tokens, await services.notificationTokens.create(deviceToken, deviceName())]
  },
)

/** Registers a new token of this device. */
export const CreateNotificationToken = guestOperation(
  'CreateNotificationToken',
  ({ token }: { token: string }, { services }) => services.notificationTokens.create(token, deviceName()),
  { failure: 'nobody' },
)

/** Ends the pushes on this device. Its user may be signing out, which waits no longer than this without a network. */
export const DeleteNotificationToken = guestOperation(
  'DeleteNotificationToken',
  (_, { services }) => Promise.race([deleteToken(services), wait(3000)]),
  { failure: 'nobody' },
)

async function deleteToken(services: GuestServices) {
  const pushes = await openPushes(services)
  try {
    // Where the sign-in has ended elsewhere, with a new password say, the gateway listens no more.
    if (!services.identity.current) return
    const tokens = await services.notificationTokens.list(await pushes.getToken())
    const current = tokens.find(({ isCurrent }) => isCurrent)
    if (current) await services.notificationTokens.deleteToken(current.id)
  } finally {
    // Whatever the gateway still knows: under this name nothing reaches the device any more.
    await pushes.deleteToken()
    pushed(services.localStore).delete('device')
  }
}

/** Asks whether notifications may be shown, unless they may already, and tells the gateway. */
export const SyncNotificationPermission = guestLoad(
  'SyncNotificationPermission',
  async (_, { state, services }) => {
    const { id, notificationsOptIn } = signedIn(state)
    const isGranted = await (await openPushes(services)).requestPermission()
    if (isGranted === undefined || isGranted === notificationsOptIn) return
    await services.notificationTokens.updateOptIn(id, isGranted)
    services.localStore.open('notificationsOptIn', isFlag).set(id, isGranted)
    await services.identity.getToken(true)
  },
)

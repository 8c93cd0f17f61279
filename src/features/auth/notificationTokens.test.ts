import { expect, test } from 'vitest'
import { openPushes } from '../../platform/openPushes'
import { createTestApp } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { selectCurrentDevice } from '../notifications/notificationsSelectors'
import { InitializeApp } from './authOperations'
import { selectCurrentUser } from './authSelectors'
import {
  CreateNotificationToken,
  DeleteNotificationToken,
  ListenForNotificationTokens,
  SyncNotificationPermission,
} from './notificationTokensOperations'

test('a member’s device is registered once, under its newest token, until they sign out', async () => {
  const { store } = await createTestApp()
  const devices = () => store.getState().notifications.tokens.map(({ isCurrent }) => isCurrent)
  expect(devices()).toEqual([true])
  await store.dispatch(ListenForNotificationTokens()).unwrap()
  expect(devices()).toEqual([true])

  await store.dispatch(CreateNotificationToken({ token: 'newer' })).unwrap()
  expect(devices()).toEqual([false, true])
  expect(JSON.stringify(store.getState())).not.toContain('newer')

  await store.dispatch(DeleteNotificationToken()).unwrap()
  const left = await store.dispatch(ListenForNotificationTokens()).unwrap()
  expect(left).toHaveLength(2)
  expect(selectCurrentDevice(store.getState())?.id).toBe(left.at(-1)?.id)
})

test('a device whose sign-in was ended elsewhere gives up the name under which pushes reach it, until the next sign-in', async () => {
  const { store, services, identity } = await createTestApp()
  const pushes = await openPushes(services)
  const name = await pushes.getToken()
  identity.become(undefined)
  await waitUntil(() => !selectCurrentUser(store.getState()))
  expect(await pushes.getToken()).not.toBe(name)
  identity.become('identity of Ann')
  await waitUntil(() => selectCurrentDevice(store.getState()))
})

test('the gateway learns whether the phone may show notifications', async () => {
  const { store, backend } = await createTestApp()
  const { id: uid = 0 } = selectCurrentUser(store.getState()) ?? {}
  const user = backend.tables.users.get(uid)
  if (user) backend.tables.users.put(uid, { ...user, notificationsOptIn: false })
  await store.dispatch(InitializeApp()).unwrap()
  await store.dispatch(SyncNotificationPermission()).unwrap()
  expect(backend.tables.users.get(uid)?.notificationsOptIn).toBe(true)
})

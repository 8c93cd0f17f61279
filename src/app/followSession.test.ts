// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { InitializeApp } from '../features/auth/authOperations'
import { HomeRoute } from '../features/home/homeRoutes'
import { Navigation } from '../navigation'
import { OnConnectivityEvent } from '../store/connectivity'
import { openTestApp } from '../testing/app'
import { waitFor } from '../testing/waiting'
import { followSession } from './followSession'

test('a start without a network goes on by itself once there is one', async () => {
  const { store, pages, identity } = await openTestApp()
  const navigation = new Navigation({ home: HomeRoute, pages, context: { store } })
  followSession(store, navigation)
  const getToken = vi.spyOn(identity, 'getToken').mockRejectedValue(new Error('offline'))
  await store.dispatch(InitializeApp())
  expect(await navigation.restart()).toBe(false)
  expect(navigation.stack.hasFailed).toBe(true)

  getToken.mockRestore()
  store.dispatch(OnConnectivityEvent(true))
  await waitFor(() => expect(navigation.stack.top?.route).toBe(HomeRoute))
  expect(navigation.stack.hasFailed).toBe(false)
})

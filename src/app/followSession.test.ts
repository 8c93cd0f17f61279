// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { endMembership } from '../../backend/joining'
import { Membership_ReasonInactive } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { InitializeApp } from '../features/auth/authOperations'
import { ListGroups } from '../features/groups/groupsOperations'
import { HomeRoute } from '../features/home/homeRoutes'
import { SinglePlayerRoute } from '../features/onboarding/onboardingRoutes'
import { Navigation, Page, route } from '../navigation'
import { OnConnectivityEvent } from '../store/connectivity'
import { createTestApp, openTestApp, settled } from '../testing/app'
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

test('whoever is removed from their only team finishes what they are writing', async () => {
  const { store, pages, backend } = await createTestApp('ATHLETE')
  const form = route('FormRoute')
  pages.add([new Page(form, async () => ({ default: () => null }))])
  const navigation = new Navigation({ home: HomeRoute, pages, context: { store } })
  followSession(store, navigation)
  await navigation.restart()
  void navigation.push(form)
  const { top } = navigation.stack
  if (top) top.hasChanges = true

  const membership = backend.tables.memberships.get(1)
  if (membership) endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
  await store.dispatch(ListGroups()).unwrap()
  await settled(store)
  expect(navigation.stack.top?.route).toBe(form)
  navigation.pop()
  await waitFor(() => expect(navigation.stack.top?.route).toBe(SinglePlayerRoute))
})

import { expect, test } from 'vitest'
import { SignOut } from '../features/auth/authOperations'
import { CreateGroup } from '../features/groups/groupsOperations'
import { SetHomeDrawer, SetTab } from '../features/home/home'
import { createTestApp, settled } from '../testing/app'
import { waitFor } from '../testing/waiting'
import { countEvents } from './analytics'

test('events are counted for whoever is signed in, with their team and role', async () => {
  const { store, platform } = await createTestApp('ATHLETE')
  countEvents(store, platform.analytics)
  const isCountedFor = (id: string | null, properties: object) =>
    waitFor(() => expect(platform.countedUser).toEqual({ id, properties }))
  const id = String(store.getState().auth.userId)
  await isCountedFor(id, { environment: 'prod', groupId: '1', groupName: 'Rowing', role: 'athlete' })

  const { id: groupId } = await store.dispatch(CreateGroup({ name: 'Sculling', sport: 'rowing' })).unwrap()
  await settled(store)
  const sculling = { groupId: String(groupId), groupName: 'Sculling', role: 'coach' }
  await isCountedFor(id, { environment: 'prod', ...sculling })

  await store.dispatch(SignOut())
  await isCountedFor(null, { environment: null, groupId: null, groupName: null, role: null })
})

test('actions are counted under the names of their events', async () => {
  const { store, platform } = await createTestApp()
  countEvents(store, platform.analytics)
  for (const action of [SetTab('roster'), SetHomeDrawer(true), SetHomeDrawer(false)]) store.dispatch(action)
  const parameters = { env: 'prod', platform: 'test' }
  await waitFor(() =>
    expect(platform.events).toEqual([
      { name: 'nav_to_roster', parameters },
      { name: 'view_team_menu', parameters },
    ]),
  )
})

import { afterEach, expect, test, vi } from 'vitest'
import { endMembership } from '../../../backend/joining'
import { Membership_ReasonInactive } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { setNow } from '../../lib/now'
import { day } from '../../lib/spans'
import { unreachable } from '../../lib/unreachable'
import { loadPostponed } from '../../store/postponed'
import { createTestApp, settled } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { InitializeApp, SignOut } from '../auth/authOperations'
import { selectCurrentUser } from '../auth/authSelectors'
import {
  GetUser,
  ListGroupUsers,
  ListUsers,
  UpdateChatMuteStatus,
  UpdateUserPrimaryGroup,
  UpdateUserProfile,
  UpdateUserSettings,
} from './usersOperations'
import { selectGroupUsersWithoutBots, selectUsersWithoutBots } from './usersSelectors'

afterEach(() => {
  vi.restoreAllMocks()
  setNow()
})

test('a coach edits one field of a member, and every other stays as it is meanwhile', async () => {
  const { store, backend } = await createTestApp('COACH')
  const { uid } = backend.add('Bea')
  await store.dispatch(GetUser({ uid })).unwrap()
  const stored = backend.tables.users.get(uid)
  if (stored) backend.tables.users.put(uid, { ...stored, bio: 'Written on her phone' })

  const info = {
    dateOfBirth: '2000-02-29',
    tShirtUnisexSize: 'xxl',
    positions: ['port', 'coxswain'],
  } as const
  await store.dispatch(UpdateUserProfile({ uid, info })).unwrap()
  expect(store.getState().users[uid]).toMatchObject({ ...info, bio: 'Written on her phone' })
  expect(backend.tables.users.get(uid)).toMatchObject({ tShirtUnisexSize: 'XXL', position: 'Port, Cox' })
  expect(selectCurrentUser(store.getState())?.firstName).toBe('Ann')

  const email = store.dispatch(UpdateUserProfile({ uid, info: { email: 'mine@halvex.test' } }))
  await expect(email.unwrap()).rejects.toMatchObject({ code: 'invalidArgument' })
})

test('nobody stays without a name who was asked for while the gateway was away', async () => {
  const { store, backend } = await createTestApp()
  const uids = [backend.add('Bea').uid, backend.add('Cleo').uid]
  const away = vi.spyOn(backend.transport, 'unary').mockRejectedValue(unreachable())
  await Promise.all(uids.map((uid) => store.dispatch(ListUsers({ userIds: [uid] }))))
  away.mockRestore()
  store.dispatch(loadPostponed(1))
  await settled(store)
  expect(uids.map((uid) => store.getState().users[uid]?.firstName)).toEqual(['Bea', 'Cleo'])
})

test('members see each other without phones and sizes, also those who have left, but no strangers', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const { users, memberships } = backend.tables
  const [bea, cleo, otto] = [backend.add('Bea', 'COACH'), backend.add('Cleo'), backend.add('Otto')]
  for (const user of users.all())
    users.put(user.uid ?? 0, { ...user, phone: '+15551234567', hometown: 'Basel' })
  for (const membership of memberships.all()) {
    if (membership.uid === cleo.uid) endMembership(backend, membership, Membership_ReasonInactive.LEFT)
    if (membership.uid === otto.uid) memberships.delete(membership.id ?? 0)
  }

  await store.dispatch(ListUsers({ userIds: [1, bea.uid, cleo.uid, otto.uid] })).unwrap()
  const shown = store.getState().users
  expect(shown[bea.uid]).toMatchObject({ hometown: 'Basel', phone: undefined, groups: [{ role: 'coach' }] })
  expect(shown[cleo.uid]).toMatchObject({ firstName: 'Cleo', groups: [] })
  expect(shown[otto.uid]).toBeUndefined()
  const change = UpdateUserProfile({ uid: bea.uid, info: { bio: 'Hacked' } })
  await expect(store.dispatch(change).unwrap()).rejects.toMatchObject({ code: 'permissionDenied' })
  await store.dispatch(InitializeApp()).unwrap()
  expect(selectCurrentUser(store.getState())?.phone).toBe('+15551234567')
})

test('people whom many views ask for at once come in one call, and a new member is listed', async () => {
  const { store, backend } = await createTestApp()
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const ids = ['Bea', 'Cleo', 'Halvex'].map(
    (name) => backend.add(name, name === 'Halvex' ? 'BOT' : 'ATHLETE').uid,
  )
  const calls = vi.spyOn(backend.transport, 'unary')
  const [first = 0, second = 0, bot = 0] = ids
  const early = store.dispatch(ListUsers({ userIds: [first, second] }))
  const same = store.dispatch(ListUsers({ userIds: [second, bot] }))
  await Promise.resolve()
  const late = store.dispatch(ListUsers({ userIds: [first] }))
  expect((await late.unwrap()).map(({ id }) => id)).toEqual([first])
  await Promise.all([early, same])
  await settled(store)
  expect(calls.mock.calls.map(([method]) => method.name).filter((name) => name === 'ListUsers')).toHaveLength(
    2,
  )
  const names = (people: readonly { firstName: string }[]) => people.map(({ firstName }) => firstName)
  expect(names(selectGroupUsersWithoutBots(store.getState()))).toEqual(['Ann', 'Bea', 'Cleo'])
  expect(names(selectUsersWithoutBots(store.getState()))[0]).toBe('Cleo')
})

test('settings are the user’s own, and a mute whose time is over ends at the next start', async () => {
  const { store, identity } = await createTestApp()
  const settings = () => selectCurrentUser(store.getState())?.settings
  await store.dispatch(UpdateUserSettings({ type: 'chat', notify: false })).unwrap()
  await store.dispatch(UpdateChatMuteStatus({ chatId: 7, isMute: true })).unwrap()
  await store.dispatch(UpdateChatMuteStatus({ chatId: 8, isMute: true })).unwrap()
  await store.dispatch(UpdateChatMuteStatus({ chatId: 8, isMute: false })).unwrap()
  await store.dispatch(UpdateUserSettings({ type: 'all', status: 'mute', muteType: 'oneDay' })).unwrap()
  expect(settings()).toMatchObject({ notifyChat: false, notifyLikes: true, status: 'mute', mutedChats: [7] })

  const uid = identity.current?.uid
  await store.dispatch(SignOut()).unwrap()
  setNow(Date.now() + 2 * day)
  identity.become(uid)
  await waitUntil(() => settings()?.status === 'none')
  expect(settings()?.end).toBeUndefined()
})

test('the primary team is one of the user’s, or none', async () => {
  const { store } = await createTestApp()
  await store.dispatch(UpdateUserPrimaryGroup({ newPrimaryGroup: 1 })).unwrap()
  await expect(store.dispatch(UpdateUserPrimaryGroup({ newPrimaryGroup: 2 })).unwrap()).rejects.toBeDefined()
  expect(selectCurrentUser(store.getState())?.primaryGroup).toBe(1)
  await store.dispatch(UpdateUserPrimaryGroup({})).unwrap()
  expect(selectCurrentUser(store.getState())?.primaryGroup).toBeUndefined()
})

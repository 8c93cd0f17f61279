import { Code, ConnectError } from '@connectrpc/connect'
import { afterEach, expect, test, vi } from 'vitest'
import { loadIfOld } from '../../store/asked'
import { OnConnectivityEvent } from '../../store/connectivity'
import { createTestApp, settled } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { emptyMessageInfo } from '../chats/message'
import { UpdateMessageInfo } from '../chats/messagesOperations'
import { SearchGroup } from '../groups/groupsOperations'
import { selectSelectedGroup } from '../groups/groupsSelectors'
import { ListUserMemberships } from '../memberships/membershipsOperations'
import { displayName } from '../users/user'
import { ListGroupUsers } from '../users/usersOperations'
import {
  CreateAccount,
  DeleteAccount,
  InitializeApp,
  LoginWithEmailAndPassword,
  LoginWithGoogle,
  ReauthenticateWithGoogle,
  SignOut,
  UpdateRegistrationInfo,
  UpdateUserEmail,
} from './authOperations'
import { selectCurrentUser } from './authSelectors'

const bea = { email: 'bea@halvex.test', password: 'rowing' }

/** The app after Ann, a coach of team 1, has signed out of it. */
async function createSignedOutApp() {
  const app = await createTestApp()
  await app.store.dispatch(SignOut()).unwrap()
  expect(app.backend.tables.notificationTokens.all()).toEqual([])
  const shown = () => {
    const user = selectCurrentUser(app.store.getState())
    return {
      user: user && displayName(user),
      team: selectSelectedGroup(app.store.getState())?.name,
    }
  }
  return { ...app, shown }
}

afterEach(() => vi.restoreAllMocks())

test('somebody signs up, tells of themselves and joins a team; the next one on the device sees nothing of them', async () => {
  const { store, shown, backend } = await createSignedOutApp()
  await store.dispatch(LoginWithEmailAndPassword({ ...bea, isCreate: true })).unwrap()
  expect(store.getState().auth.userId).toBe(-1)
  expect(store.getState().groups.activeUserGroups).toEqual([])

  store.dispatch(UpdateRegistrationInfo({ firstName: 'Bea', lastName: 'Holt' }))
  await store.dispatch(SearchGroup({ teamCode: 'row-team-one' })).unwrap()
  const failing = vi.spyOn(backend.transport, 'unary').mockRejectedValueOnce(new ConnectError('Not now'))
  await expect(store.dispatch(CreateAccount({ groupId: 1 })).unwrap()).rejects.toMatchObject({
    message: 'Not now',
  })
  failing.mockRestore()
  expect(store.getState().auth.info.firstName).toBe('Bea')
  await store.dispatch(CreateAccount({ groupId: 1 })).unwrap()
  // What the first page needs is on its way by now, and isn't asked for twice.
  expect(store.dispatch(loadIfOld(ListUserMemberships, undefined))).toBeUndefined()
  await settled(store)
  expect(shown()).toEqual({ user: 'Bea Holt', team: 'Rowing' })
  expect(backend.tables.consents.all()).toMatchObject([{ email: 'bea@halvex.test', termsRevision: 1 }])

  await store.dispatch(SignOut()).unwrap()
  expect(store.getState().auth.info.firstName).toBe('')
  await store.dispatch(LoginWithGoogle()).unwrap()
  const { auth, groups } = store.getState()
  expect(auth).toMatchObject({ userId: -1, info: { firstName: 'Gina', lastName: 'Rossi' } })
  expect([groups.groups, groups.activeUserGroups]).toEqual([{}, []])
})

test('a wrong password and a gateway that fails both end the login with their message', async () => {
  const { store, shown, backend, failures } = await createSignedOutApp()
  await store.dispatch(LoginWithEmailAndPassword({ ...bea, isCreate: true })).unwrap()
  await store.dispatch(CreateAccount({})).unwrap()
  await store.dispatch(SignOut()).unwrap()

  await store.dispatch(LoginWithEmailAndPassword({ ...bea, password: 'running' }))
  vi.spyOn(backend.transport, 'unary').mockRejectedValueOnce(new ConnectError('Not now'))
  await store.dispatch(LoginWithEmailAndPassword(bea))
  expect(failures.map(({ message }) => message)).toEqual(['The password is wrong', 'Not now'])
  expect(shown().user).toBeUndefined()

  await store.dispatch(LoginWithEmailAndPassword(bea)).unwrap()
  expect(selectCurrentUser(store.getState())?.email).toBe(bea.email)
})

test('a start without a gateway keeps the sign-in, and is made again once the device is online', async () => {
  const { store, backend, identity } = await createTestApp()
  const away = vi
    .spyOn(backend.transport, 'unary')
    .mockRejectedValue(new ConnectError('Away', Code.DeadlineExceeded))
  await store.dispatch(InitializeApp())
  expect(identity.current).toBeDefined()
  expect(store.getState().failedActions).toHaveProperty('InitializeApp')

  away.mockRestore()
  store.dispatch(OnConnectivityEvent(true))
  await settled(store)
  expect(store.getState().failedActions).toEqual({})
})

test('a later start replaces an earlier one, whose failure then counts no more', async () => {
  const { store, backend } = await createTestApp()
  await settled(store)
  let fail = () => {}
  vi.spyOn(backend.transport, 'unary').mockImplementationOnce(
    () => new Promise((_, reject) => (fail = () => reject(new ConnectError('Too late')))),
  )
  const earlier = store.dispatch(InitializeApp())
  await waitUntil(() => vi.mocked(backend.transport.unary).mock.calls.length > 0)
  const later = await store.dispatch(InitializeApp()).unwrap()
  fail()
  expect(await earlier.unwrap()).toBe(later)
  expect(store.getState().failedActions).toEqual({})
})

test('only a sign-in that the gateway refuses, also with a fresh token, is ended', async () => {
  const { store, identity, backend } = await createTestApp()
  const refusal = new ConnectError('Please sign in again.', Code.Unauthenticated)
  const refused = vi.spyOn(backend.transport, 'unary').mockRejectedValueOnce(refusal)
  await store.dispatch(InitializeApp()).unwrap()
  expect(identity.current).toBeDefined()

  refused.mockRejectedValue(refusal)
  await store.dispatch(InitializeApp())
  await settled(store)
  expect(identity.current).toBeUndefined()
  expect(selectCurrentUser(store.getState())).toBeUndefined()
})

test('the app follows when another window signs somebody else in, or out', async () => {
  const { store, identity, backend } = await createTestApp()
  await settled(store)
  const cleo = backend.add('Cleo')
  store.dispatch(UpdateMessageInfo({ text: 'Cleo is too slow' }))
  identity.become(cleo.firebaseUid)
  await waitUntil(() => selectCurrentUser(store.getState())?.firstName === 'Cleo')
  await settled(store)
  expect(identity.current?.uid).toBe(cleo.firebaseUid)
  expect(store.getState().messages.info).toEqual(emptyMessageInfo)

  identity.become(undefined)
  await waitUntil(() => !selectCurrentUser(store.getState()))
  expect(store.getState().users).toEqual({})
})

test('an answer that comes after the sign-out is dropped', async () => {
  const { store, identity } = await createTestApp()
  const { signOut } = identity
  let late: Promise<unknown> | undefined
  identity.signOut = async () => {
    late = store.dispatch(ListGroupUsers({ groupId: 1 }))
    await signOut()
  }
  await store.dispatch(SignOut()).unwrap()
  expect(await late).toMatchObject({ meta: { requestStatus: 'rejected', aborted: true } })
  expect(store.getState().users).toEqual({})
})

test('an account is gone when both the user and the sign-in are; the next start finishes one that failed half-way', async () => {
  const { store, identity, backend, failures } = await createTestApp()
  await store.dispatch(ReauthenticateWithGoogle()).unwrap()
  expect(backend.tables.users.all()).toHaveLength(1)

  vi.spyOn(identity, 'deleteAccount').mockRejectedValueOnce(new Error('Please log in again'))
  await store.dispatch(DeleteAccount())
  expect(failures).toMatchObject([{ message: 'Please log in again' }])
  expect(store.getState().auth.recentlyDeleted).toBe(false)

  await store.dispatch(InitializeApp())
  await settled(store)
  expect(backend.tables.users.all()).toEqual([])
  expect(identity.current).toBeUndefined()
  expect(store.getState().auth).toMatchObject({ recentlyDeleted: true })
  expect(store.getState().auth.userId).toBeUndefined()
  expect(store.getState().users).toEqual({})
})

test('a new e-mail address is taken by the sign-in and the profile, which a second attempt can finish', async () => {
  const { store, identity, backend } = await createTestApp()
  const profile = () => backend.tables.users.all()[0]?.email
  const failing = vi.spyOn(backend.transport, 'unary').mockRejectedValue(new ConnectError('Not now'))
  await store.dispatch(UpdateUserEmail({ newEmail: 'ann@new.test' }))
  expect([identity.current?.email, profile()]).toEqual(['ann@new.test', undefined])

  failing.mockRestore()
  const updateEmail = vi.spyOn(identity, 'updateEmail')
  await store.dispatch(UpdateUserEmail({ newEmail: 'ann@new.test' })).unwrap()
  expect(updateEmail).not.toHaveBeenCalled()
  expect(profile()).toBe('ann@new.test')

  // Some projects change it only from a mail.
  updateEmail.mockResolvedValue('mailSent')
  await store.dispatch(UpdateUserEmail({ newEmail: 'ann@newer.test' })).unwrap()
  expect(profile()).toBe('ann@new.test')
  const uid = identity.current?.uid
  updateEmail.mockRestore()
  await identity.updateEmail('ann@newer.test')
  await store.dispatch(SignOut()).unwrap()
  identity.become(uid)
  await waitUntil(() => profile() === 'ann@newer.test')
})

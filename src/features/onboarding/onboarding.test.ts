import { ConnectError } from '@connectrpc/connect'
import { expect, test, vi } from 'vitest'
import { createTestApp, settled, type TestApp } from '../../testing/app'
import { LoginWithEmailAndPassword, SignOut, UpdateRegistrationInfo } from '../auth/authOperations'
import { selectCurrentUser } from '../auth/authSelectors'
import { SearchGroup, UpdateGroupInfo } from '../groups/groupsOperations'
import { selectSelectedGroup, selectUserGroups } from '../groups/groupsSelectors'
import { BuildTeam, JoinTeam, keepProfileImage } from './onboardingOperations'

const nora = { firstName: 'Nora', lastName: 'Lind', phone: '+15551234567', interest: 'calendar' }

/** Somebody who has signed up and told who they are, but has no account yet. */
async function signedUp(): Promise<TestApp> {
  const app = await createTestApp()
  const { dispatch } = app.store
  await dispatch(SignOut()).unwrap()
  const credentials = { email: 'nora@halvex.test', password: 'rowing' }
  await dispatch(LoginWithEmailAndPassword({ ...credentials, isCreate: true })).unwrap()
  dispatch(UpdateRegistrationInfo(nora))
  return app
}

/** The next call of this method fails: before it reaches the gateway, or on the way back. */
function failOnce({ backend: { transport } }: TestApp, name: string, at: 'before' | 'after') {
  const call = transport.unary
  const spy = vi.spyOn(transport, 'unary').mockImplementation(async (method, ...rest) => {
    if (method.name !== name) return call(method, ...rest)
    spy.mockRestore()
    if (at === 'after') await call(method, ...rest)
    throw new ConnectError('Not now')
  })
}

test.each([
  ['nothing reached the gateway', 'CreateUser', 'before'],
  ['only the answer was lost', 'CreateUser', 'after'],
  ['the consent is missing', 'CreateConsent', 'before'],
] as const)('joining can be tried again when %s', async (_, method, at) => {
  const app = await signedUp()
  const { store, backend, failures } = app
  await store.dispatch(SearchGroup({ teamCode: 'row-team-one' })).unwrap()
  failOnce(app, method, at)
  await store.dispatch(JoinTeam({ groupId: 1 }))
  expect(failures).toMatchObject([{ message: 'Not now' }])
  expect(store.getState().auth.info).toMatchObject(nora)

  await store.dispatch(JoinTeam({ groupId: 1 })).unwrap()
  await settled(store)
  expect(selectCurrentUser(store.getState())).toMatchObject({ firstName: 'Nora', phone: nora.phone })
  expect(selectSelectedGroup(store.getState())?.id).toBe(1)
  expect(backend.tables.users.all().filter(({ firstName }) => firstName === 'Nora')).toHaveLength(1)
  expect(backend.tables.consents.all()).toHaveLength(1)
})

test('whoever found a team and then founds their own belongs to that one alone', async () => {
  const { store } = await signedUp()
  await store.dispatch(SearchGroup({ teamCode: 'row-team-one' })).unwrap()
  store.dispatch(UpdateGroupInfo({ name: 'Harbour', sport: 'rowing' }))
  await store.dispatch(BuildTeam()).unwrap()
  await settled(store)
  expect(selectUserGroups(store.getState()).map(({ name }) => name)).toEqual(['Harbour'])
})

test.each(['while', 'after'])('a picture that arrives %s the account is created is theirs', async (when) => {
  const { store, backend } = await signedUp()
  await store.dispatch(SearchGroup({ teamCode: 'row-team-one' })).unwrap()
  const joining = store.dispatch(JoinTeam({ groupId: 1 })).unwrap()
  if (when === 'after') await joining
  await store.dispatch(keepProfileImage('https://files.test/me'))
  await joining
  await settled(store)
  expect(backend.tables.users.all().find(({ firstName }) => firstName === 'Nora')).toMatchObject({
    image: 'https://files.test/me',
    lastName: 'Lind',
  })
})

test('a team that couldn’t be founded is founded as it was entered', async () => {
  const app = await signedUp()
  const { store } = app
  store.dispatch(UpdateGroupInfo({ name: 'Harbour', sport: 'swimming', picture: 'https://files.test/oar' }))
  failOnce(app, 'CreateConsent', 'before')
  await store.dispatch(BuildTeam())
  expect(selectUserGroups(store.getState())).toEqual([])
  await store.dispatch(BuildTeam()).unwrap()
  expect(selectSelectedGroup(store.getState())).toMatchObject({
    name: 'Harbour',
    sport: 'swimming',
    picture: 'https://files.test/oar',
  })
})

test('a name that was corrected after the account was made is theirs', async () => {
  const app = await signedUp()
  const { store } = app
  store.dispatch(UpdateGroupInfo({ name: 'Harbour', sport: 'rowing' }))
  failOnce(app, 'CreateGroup', 'before')
  await store.dispatch(BuildTeam())
  expect(store.getState().auth.info).toMatchObject(nora)
  store.dispatch(UpdateRegistrationInfo({ lastName: 'Lindt' }))
  await store.dispatch(BuildTeam()).unwrap()
  expect(selectCurrentUser(store.getState())).toMatchObject({ firstName: 'Nora', lastName: 'Lindt' })
})

test('whoever failed to found a team can still join one', async () => {
  const app = await signedUp()
  const { store } = app
  store.dispatch(UpdateGroupInfo({ name: 'Harbour', sport: 'rowing' }))
  failOnce(app, 'CreateConsent', 'before')
  await store.dispatch(BuildTeam())
  await store.dispatch(SearchGroup({ teamCode: 'row-team-one' })).unwrap()
  await store.dispatch(JoinTeam({ groupId: 1 })).unwrap()
  expect(selectUserGroups(store.getState()).map(({ id }) => id)).toEqual([1])
})

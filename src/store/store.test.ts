import { expect, test, vi } from 'vitest'
import { SignOut } from '../features/auth/authOperations'
import { SwitchGroup } from '../features/groups/groupsOperations'
import { ListSquads } from '../features/squads/squadsOperations'
import { ListStreaks } from '../features/streaks/streaksOperations'
import { unreachable } from '../lib/unreachable'
import { createTestApp, settled } from '../testing/app'
import { masked } from './log'
import { operation } from './operation'

/** An operation that ends when the test says so. */
function held(name: string, options?: { scope: 'team' }) {
  let finish = () => {}
  const finished = new Promise<void>((resolve) => {
    finish = resolve
  })
  const went: string[] = []
  const run = operation(
    name,
    async (_, { dispatch }) => {
      await finished
      dispatch({ type: `${name} went on` })
      went.push('on')
    },
    options,
  )
  return { run, finish: () => finish(), went }
}

test('an operation is pending under its key until it ends, and its failure stays until it is started again', async () => {
  const { store, failures } = await createTestApp()
  let works = false
  const Save = operation(
    'Save',
    (_: { id: number }) => {
      if (!works) throw new Error('No room')
    },
    { pendingId: ({ id }) => `Save-${id}` },
  )
  const run = store.dispatch(Save({ id: 7 }))
  expect(store.getState().pendingActions).toEqual({ 'Save-7': true })
  await run
  expect(store.getState().pendingActions).toEqual({})
  expect(store.getState().failedActions).toEqual({ 'Save-7': { message: 'No room' } })
  expect(failures).toEqual([{ message: 'No room' }])

  works = true
  await store.dispatch(Save({ id: 7 })).unwrap()
  expect(store.getState().failedActions).toEqual({})
})

test('what couldn’t be loaded while the gateway was away is loaded as soon as it answers again', async () => {
  const { store, backend } = await createTestApp()
  const away = vi.spyOn(backend.transport, 'unary').mockRejectedValue(unreachable())
  await store.dispatch(ListSquads({ groupId: 1 }))
  expect(store.getState().failedActions).toHaveProperty('ListSquads')
  away.mockRestore()
  await store.dispatch(ListStreaks()).unwrap()
  await settled(store)
  expect(store.getState().failedActions).toEqual({})
  expect(store.getState().squads.groupSquads).toEqual({ 1: [] })
})

test('after a change of team, answers that belong to the old one are dropped, and what it went on to do', async () => {
  const { store, failures } = await createTestApp()
  const teams = held('ListTeamThings', { scope: 'team' })
  const own = held('ListOwnThings')
  const late = store.dispatch(teams.run())
  const wanted = store.dispatch(own.run())
  store.dispatch(SwitchGroup.fulfilled(undefined, 'switch', { groupId: 2 }))
  expect((await late).meta).toMatchObject({ requestStatus: 'rejected', aborted: true })

  teams.finish()
  own.finish()
  await wanted.unwrap()
  expect([teams.went, own.went]).toEqual([[], ['on']])
  expect(store.getState().pendingActions).not.toHaveProperty('ListTeamThings')
  expect(store.getState().failedActions).toEqual({})
  expect(failures).toEqual([])
})

test('a sign-out drops every answer and empties the state', async () => {
  const { store } = await createTestApp()
  const load = held('Load')
  const late = store.dispatch(load.run())
  await store.dispatch(SignOut()).unwrap()
  expect((await late).meta).toMatchObject({ aborted: true })
  expect(store.getState().groups.selectedGroup).toBeUndefined()
  expect(store.getState().pendingActions).toEqual({})
})

test('what is logged holds no password or token, wherever it stands', () => {
  expect(
    masked({
      email: 'ann@halvex.test',
      password: 'x',
      pageToken: 'next',
      deep: [{ token: 'long'.repeat(9), authCode: undefined }],
    }),
  ).toEqual({
    email: 'ann@halvex.test',
    password: '********',
    pageToken: 'next',
    deep: [{ token: '********', authCode: undefined }],
  })
})

// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CreateGroup, SwitchGroup } from '../features/groups/groupsOperations'
import { ListLoadManagements } from '../features/workouts/workoutsOperations'
import { formatDate } from '../lib/dateTexts'
import { now, setNow } from '../lib/now'
import { day, hour, minute } from '../lib/spans'
import { useNow } from '../lib/useNow'
import { createTestApp, settled } from '../testing/app'
import { useLoaded } from './useLoaded'

const evening = new Date(2027, 2, 10, 21).getTime()
beforeEach(() => setNow(evening))
afterEach(() => setNow())

/** Somebody takes the phone out again. */
const comeBack = (after: number) =>
  act(async () => {
    setNow(now() + after)
    document.dispatchEvent(new Event('visibilitychange'))
  })

test('what views show is asked once for all of them, and again after a while, a night and a change of team', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const { transport } = backend
  const calls = vi.spyOn(transport, 'unary')
  const asked = async () => {
    await act(() => settled(store))
    const count = calls.mock.calls.filter(([{ name }]) => name === 'ListLoadManagementEntries').length
    calls.mockClear()
    return count
  }
  const userId = store.getState().auth.userId ?? 0
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const show = () => renderHook(() => useLoaded(ListLoadManagements, { userId }), { wrapper })
  const [first, second] = [show(), show()]
  expect(await asked()).toBe(1)
  show()
  expect(await asked()).toBe(0)
  second.unmount()

  await comeBack(0)
  expect(await asked()).toBe(0)
  await comeBack(minute)
  expect(await asked()).toBe(1)
  await comeBack(day)
  expect(await asked()).toBe(1)

  await act(() => store.dispatch(CreateGroup({ name: 'Sculls' })))
  expect(await asked()).toBe(1)
  await act(() => store.dispatch(SwitchGroup({ groupId: 1 })))
  expect(await asked()).toBe(1)

  vi.spyOn(transport, 'unary').mockRejectedValue(new Error('Out of order'))
  act(() => first.result.current.reload())
  expect(await asked()).toBe(1)
  expect(first.result.current.failure?.message).toBe('Out of order')
  await comeBack(0)
  expect(await asked()).toBe(1)
})

test('a text follows the clock, in sight and after a return', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const { result } = renderHook(() => useNow((now) => formatDate(evening, now)))
  const pass = (time: number) => {
    setNow(now() + time)
    act(() => vi.advanceTimersByTime(minute))
  }
  pass(3 * hour - 1)
  expect(result.current).toBe('Today')
  pass(1)
  expect(result.current).toBe('Yesterday')
  vi.useRealTimers()
  await comeBack(7 * day)
  expect(result.current).toBe('Mar 10')
})

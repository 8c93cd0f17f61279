// @vitest-environment jsdom
import { Code, ConnectError } from '@connectrpc/connect'
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { createTestApp, settled } from '../../testing/app'
import { checkInPages, type JournalQuestion } from './journal'
import { ListJournalQuestions } from './journalsOperations'
import { selectPicked } from './journalsSelectors'
import { useCheckIn } from './useCheckIn'

// The emoji of a pressed choice doesn't jump here.
vi.mock('../../lib/wait', () => ({ wait: async () => {} }))

async function start(change: (pages: readonly JournalQuestion[]) => readonly JournalQuestion[]) {
  const { store, backend, failures } = await createTestApp('ATHLETE')
  await store.dispatch(ListJournalQuestions())
  const pages = change(checkInPages(store.getState().journal.questions))
  const onDone = vi.fn()
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const { result, rerender } = renderHook((shown) => useCheckIn(shown, onDone), {
    wrapper,
    initialProps: pages,
  })
  /** Presses a choice of the question in sight, and waits until it is kept or has failed. */
  const press = (choice: number) =>
    act(async () => {
      const question = pages[result.current.index]
      const pressed = question?.choices[choice]
      if (question && pressed) result.current.pick(question, pressed)
      await settled(store)
    })
  return { store, backend, failures, onDone, result, press, pages, rerender }
}

test('a choice leads on, one taken back doesn’t, and of the wins several can be picked', async () => {
  const { store, backend, onDone, result, press } = await start((pages) => pages)
  await press(1)
  expect(result.current.index).toBe(1)
  act(() => result.current.turnTo(0))
  await press(1)
  expect(result.current.index).toBe(0)
  expect(selectPicked(store.getState(), 1)).toBeUndefined()

  act(() => result.current.turnTo(2))
  await press(0)
  await press(2)
  act(() => result.current.submit())
  await waitFor(() => expect(onDone.mock.calls).toEqual([[true]]))
  const wins = backend.tables.journalResponses.all().map(({ questionId, response }) => [questionId, response])
  expect(wins).toEqual([
    [3, 1],
    [5, 1],
    [4, 0],
  ])
})

test('the next question stays in sight when the one that is done has gone from the list', async () => {
  const { result, press, pages, rerender } = await start((pages) => pages)
  await press(1)
  const open = pages.slice(1)
  rerender(open)
  expect(open[result.current.index]).toBe(pages[1])
})

test('a check-in whose last choice isn’t kept isn’t done', async () => {
  const { failures, onDone, result, press } = await start(([mood]) =>
    mood ? [{ ...mood, choices: [{ value: 0.6, title: 'Odd', emoji: '🤔' }] }] : [],
  )
  await press(0)
  expect(failures).toHaveLength(1)
  expect(result.current.isDone).toBe(false)
  expect(onDone).not.toHaveBeenCalled()
})

test('a check-in submits only the wins that it shows', async () => {
  const { backend, onDone, result } = await start((pages) =>
    pages.slice(-1).map((wins) => ({ ...wins, choices: wins.choices.slice(0, 2) })),
  )
  act(() => result.current.submit())
  await waitFor(() => expect(onDone).toHaveBeenCalled())
  expect(backend.tables.journalResponses.all().map(({ questionId }) => questionId)).toEqual([3, 4])
})

test('a choice that fails after its question has gone leads back to it', async () => {
  const { backend, failures, result, press } = await start((pages) => pages)
  vi.spyOn(backend.transport, 'unary').mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve))
    throw new ConnectError('The gateway is down', Code.Internal)
  })
  await press(0)
  expect(failures).toHaveLength(1)
  expect(result.current.index).toBe(0)
})

// @vitest-environment jsdom
import { act, render } from '@testing-library/react'
import { Suspense } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isRepeated, late } from './late'
import { minute } from './spans'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a part whose code can’t be loaded leaves the page alone, and comes by itself', async () => {
  const failures = [new Error('offline'), new Error('still offline')]
  const left = [...failures]
  const Menu = late(async () => {
    const failure = left.shift()
    if (failure) throw failure
    return { default: () => 'Menu' }
  })
  const page = (
    <>
      <Suspense>
        <Menu />
      </Suspense>
      Feed
    </>
  )
  await act(async () => void render(page))
  expect(document.body.textContent).toBe('Feed')
  await act(() => vi.advanceTimersByTimeAsync(minute))
  expect(document.body.textContent).toBe('MenuFeed')
  // People are asked about a reload once.
  expect(failures.map(isRepeated)).toEqual([false, true])
})

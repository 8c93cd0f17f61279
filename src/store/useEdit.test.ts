// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import { useEdit } from './useEdit'

/** A cell whose saves end when the test says so. */
function edit(stored: string) {
  const saves: { resolve: () => void; reject: (error: Error) => void }[] = []
  const save = () => new Promise<void>((resolve, reject) => saves.push({ resolve, reject }))
  const hook = renderHook((value: string) => useEdit(value, save), { initialProps: stored })
  return {
    saves,
    shown: () => hook.result.current[0],
    choose: (value: string) => act(async () => hook.result.current[1](value)),
    store: (value: string) => hook.rerender(value),
  }
}

test('a choice shows at once, stays until it is stored, and then follows what is stored', async () => {
  const cell = edit('Novices')
  await cell.choose('Varsity')
  expect(cell.shown()).toBe('Varsity')
  await act(async () => cell.saves[0]?.resolve())
  expect(cell.shown()).toBe('Varsity')
  cell.store('Varsity')
  cell.store('Novices')
  expect(cell.shown()).toBe('Novices')
})

test('a failed choice is taken back, unless there is a later one, which is saved after it', async () => {
  const cell = edit('Novices')
  await cell.choose('Varsity')
  await cell.choose('Masters')
  expect(cell.saves).toHaveLength(1)
  await act(async () => cell.saves[0]?.reject(new Error()))
  expect(cell.shown()).toBe('Masters')
  expect(cell.saves).toHaveLength(2)
  await act(async () => cell.saves[1]?.reject(new Error()))
  expect(cell.shown()).toBe('Novices')
})

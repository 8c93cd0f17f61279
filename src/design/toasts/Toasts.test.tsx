// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CheckIcon } from '../icons'
import { Toasts } from './Toasts'
import { HXAnimatedToast, HXToast, showToast } from './toast'

beforeEach(() => {
  vi.useFakeTimers()
  render(<Toasts />)
})
afterEach(() => {
  act(() => void vi.runAllTimers())
  vi.useRealTimers()
})

const seen = () => Array.from(document.querySelectorAll('[aria-hidden] p'), (toast) => toast.textContent)
const wait = (time: number) => act(() => void vi.advanceTimersByTime(time))

test('a toast stays for 2 s, is read out, and takes 300 ms to leave', () => {
  act(() => HXToast.show({ text: 'Saved', icon: CheckIcon, color: 'teal' }))
  expect(screen.getByRole('status').textContent).toBe('Saved')
  wait(2299)
  expect(seen()).toEqual(['Saved'])
  wait(1)
  expect(seen()).toEqual([])
})

test('a plain text takes the place of the one before', () => {
  act(() => showToast('One'))
  wait(1900)
  act(() => showToast('Two'))
  expect(seen()).toEqual(['Two'])
  wait(1900)
  expect(seen()).toEqual(['Two'])
})

test('a saved workout turns into its points', () => {
  act(() => HXAnimatedToast.showWithTransition(120))
  wait(2900)
  expect(seen()).toEqual(['Workout saved!'])
  wait(1100)
  expect(seen()).toEqual(['+120 pts!'])
  wait(2300)
  expect(seen()).toEqual([])
})

// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { openLayers } from '../../navigation/layers'
import { HXDropdownMenu } from './HXDropdownMenu'

const entries = ['Small', 'Medium', 'Large'].map((label) => ({ value: label.toLowerCase(), label }))
const chosen = vi.fn()

beforeEach(() => {
  chosen.mockClear()
})

function Sizes() {
  const [size, setSize] = useState<string>()
  const select = (value: string) => {
    chosen(value)
    setSize(value)
  }
  return <HXDropdownMenu title="Size" hint="Select" entries={entries} value={size} onSelected={select} />
}

test('the keyboard opens the menu, walks it from the first entry and picks', async () => {
  render(<Sizes />)
  const field = screen.getByRole('combobox', { name: 'Size' })
  field.focus()
  await userEvent.keyboard('{ArrowDown}')
  expect(openLayers()).toHaveLength(1)
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}')
  expect(chosen.mock.calls).toEqual([['medium']])
  expect(openLayers()).toHaveLength(0)
  expect(document.activeElement).toBe(field)
  await userEvent.keyboard('{Enter}')
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('Medium')
})

test('Escape closes without a choice', async () => {
  render(<Sizes />)
  await userEvent.click(screen.getByRole('combobox', { name: 'Size' }))
  await userEvent.keyboard('{Escape}')
  expect(screen.queryByRole('listbox')).toBeNull()
  expect(chosen).not.toHaveBeenCalled()
})

// @vitest-environment jsdom
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { OverlayPillMenu } from './OverlayPillMenu'
// Loaded before the first press, so that no test waits for it.
import './PillMenuLayer'
import { searched, toggled } from './pills'

const entries = ['Squad', 'Big squad', 'sq', 'Novice'].map((label) => ({
  value: label,
  label,
  backgroundColor: '#fff',
  textColor: '#000',
}))
const labels = (text: string) => searched(entries, text).map(({ label }) => label)

test('a search puts the same label first, then what starts with the text', () => {
  expect(labels(' SQ ')).toEqual(['sq', 'Squad', 'Big squad'])
  expect(labels(' ')).toEqual(['Squad', 'Big squad', 'sq', 'Novice'])
})

test.each([
  [{}, 'a', ['a']],
  [{}, 'b', ['b']],
  [{ allowDeselect: true }, 'a', []],
  [{ multiSelect: true }, 'b', ['a', 'b']],
])('with %j a press on %s leaves %j', (choice, value, left) => {
  expect(toggled(['a'], value, choice)).toEqual(left)
})

const created = vi.fn()
beforeEach(() => {
  created.mockReset()
})

function Squads() {
  const [selected, setSelected] = useState<readonly string[]>([])
  return (
    <OverlayPillMenu
      label="Squad"
      entries={entries}
      selectedValues={selected}
      onChanged={setSelected}
      closeOnSelect
      searchHint="Find or add a squad"
      createLabel="Add squad"
      createColor="#123456"
      onCreate={created}
      builder={(chosen) => chosen.map(({ label }) => label).join()}
    />
  )
}

test('Enter creates what is missing, keeps the text when that fails, and else takes the best match', async () => {
  render(<Squads />)
  const open = async () => {
    await userEvent.click(screen.getByRole('button', { name: 'Squad: none' }))
    await screen.findByRole('dialog')
  }
  const search = () => screen.getByRole<HTMLInputElement>('searchbox')
  await open()
  created.mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce(undefined)
  await userEvent.type(search(), ' New One {Enter}')
  expect(created.mock.calls).toEqual([['New One']])
  expect(search().value).toBe(' New One ')
  await userEvent.type(search(), '{Enter}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())

  await open()
  await userEvent.type(search(), ' {Enter}')
  expect(created).toHaveBeenCalledTimes(2)
  await userEvent.type(search(), 'nov{Enter}')
  await screen.findByRole('button', { name: 'Squad: Novice' })
})

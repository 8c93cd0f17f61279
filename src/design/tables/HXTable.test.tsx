// @vitest-environment jsdom
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { HXTable, type HXTableColumnData } from './HXTable'
// Loaded before the first table, so that no test waits for it.
import './LongTable'

interface Member {
  readonly id: number
  readonly name: string
}

const members = Array.from({ length: 500 }, (_, id): Member => ({ id, name: `Member ${id}` }))
const drawn = vi.fn()
const sorted = vi.fn()
const columns: HXTableColumnData<Member>[] = [
  {
    value: 'name',
    title: 'Name',
    width: 160,
    isRowHeader: true,
    onSort: (ascending) => sorted('name', ascending),
    cell: ({ name }) => {
      drawn(name)
      return name
    },
  },
  {
    value: 'id',
    title: 'Number',
    width: 160,
    onSort: (ascending) => sorted('id', ascending),
    cell: ({ id }) => id,
  },
]
const table = { label: 'Team', columns, rowKey: ({ id }: Member) => id }

beforeEach(() => {
  drawn.mockClear()
  sorted.mockClear()
})

test('a long table draws a part of its rows, and then only what has changed', async () => {
  const { rerender } = render(<HXTable {...table} rows={members} scroller={document.body} />)
  expect(drawn.mock.calls.length).toBeLessThan(50)
  await waitFor(() =>
    expect(screen.getByRole('table', { name: 'Team' }).getAttribute('aria-rowcount')).toBe('501'),
  )
  expect(drawn.mock.calls.length).toBeLessThan(100)
  screen.getByRole('rowheader', { name: 'Member 3' })
  drawn.mockClear()
  const renamed = members.map((member) => (member.id === 3 ? { ...member, name: 'Kim' } : member))
  rerender(<HXTable {...table} rows={renamed} scroller={document.body} />)
  expect(drawn.mock.calls).toEqual([['Kim']])
})

test('a title asks for the other direction when its column is sorted, and else for ascending', async () => {
  render(<HXTable {...table} rows={[]} sortColumn="name" sortAscending />)
  expect(screen.getByRole('columnheader', { name: 'Name' }).getAttribute('aria-sort')).toBe('ascending')
  await userEvent.click(screen.getByRole('button', { name: 'Name' }))
  await userEvent.click(screen.getByRole('button', { name: 'Number' }))
  expect(sorted.mock.calls).toEqual([
    ['name', false],
    ['id', true],
  ])
})

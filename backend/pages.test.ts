import { expect, test } from 'vitest'
import { pageOf } from './pages'

test('a page follows the one before, also when the last of that was deleted meanwhile', () => {
  const items = [1, 2, 3, 4, 5].map((id) => ({ id }))
  const { nextPageToken: pageToken } = pageOf(items, { pageSize: 2 })
  for (const left of [items, items.filter(({ id }) => id !== 2)])
    expect(pageOf(left, { pageSize: 2, pageToken }).items).toEqual([{ id: 3 }, { id: 4 }])
})

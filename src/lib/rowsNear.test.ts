import { expect, test } from 'vitest'
import { rowsNear } from './rowsNear'

const heights = [50, 100, 200, 100, 50]

test.each([
  ['the first', -100, 120, 0, 2],
  ['some in the middle, with those that reach in', 100, 300, 1, 3],
  ['a long one with the shorter ones after it', 300, 400, 2, 4],
  ['the last', 460, 900, 4, 5],
  ['none beyond them', 900, 1200, 5, 5],
])('a list draws %s', (_, from, to, start, end) => {
  expect(rowsNear(heights, from, to)).toEqual({ start, end })
})

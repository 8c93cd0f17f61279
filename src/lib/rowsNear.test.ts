import { expect, test } from 'vitest'
import { rowsNear } from './rowsNear'

const heights = [50, 100, 200, 100, 50]

test.each([
  ['the first', -100, 120, { start: 0, end: 2, above: 0, below: 350 }],
  ['some in the middle, with those that reach in', 100, 300, { start: 1, end: 3, above: 50, below: 150 }],
  ['a long one with the shorter ones after it', 300, 400, { start: 2, end: 4, above: 150, below: 50 }],
  ['the last', 460, 900, { start: 4, end: 5, above: 450, below: 0 }],
  ['none beyond them', 900, 1200, { start: 5, end: 5, above: 500, below: 0 }],
])('a list draws %s', (_, from, to, near) => {
  expect(rowsNear(heights, from, to)).toEqual(near)
})

import { expect, test } from 'vitest'
import { rowsNear } from './rowsNear'

const heights = [50, 100, 200, 100, 50]

test.each([
  ['the newest', -100, 120, { start: 3, end: 5, above: 350, below: 0 }],
  ['some in the middle, with those that reach in', 100, 300, { start: 2, end: 4, above: 150, below: 50 }],
  ['the oldest', 460, 900, { start: 0, end: 1, above: 0, below: 450 }],
  ['none beyond them', 900, 1200, { start: 0, end: 0, above: 0, below: 500 }],
])('a list draws %s', (_, from, to, near) => {
  expect(rowsNear(heights, from, to)).toEqual(near)
})

/*
 * Checks where menus open in a fixed window, as pure arithmetic without a DOM. Each row gives a
 * name, a placement, an anchor, a size and the expected corner.
 */
import { expect, test } from 'vitest'
import { below, over } from './placement'

const room = { width: 400, height: 800 }
const menu = { width: 240, height: 200 }
/**
 * An anchor 100 wide and 40 high. At top 700 its bottom is 740; a menu 200 high doesn't fit below,
 * so it starts at 700 - 8 - 200 = 492.
 */
const at = (left: number, top: number) => ({ left, top, right: left + 100, bottom: top + 40 })

test.each([
  ['under its field', below(8), at(20, 100), menu, [20, 148]],
  ['above it when there is no room below', below(8), at(20, 700), menu, [20, 492]],
  [
    'as far down as it fits when there is room on neither side',
    below(8),
    at(20, 300),
    { width: 240, height: 600 },
    [20, 200],
  ],
  [
    'from the top when it is taller than the window',
    below(8),
    at(20, 300),
    { width: 240, height: 900 },
    [20, 0],
  ],
  ['over its cell, moved by the offset', over(-9, -6), at(20, 100), menu, [11, 94]],
  ['up to the right edge', over(-9, -6), at(300, 100), menu, [160, 94]],
  ['up from the lower edge of its cell', over(-9, -6), at(20, 700), menu, [11, 546]],
])('a menu opens %s', (_, place, anchor, size, [left, top]) => {
  expect(place(anchor, size, room)).toEqual({ left, top })
})

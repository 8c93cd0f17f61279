import { expect, test } from 'vitest'
import { aLineup } from '../../testing/records'
import { stopsFor, targetAt } from './dropTarget'

const boat = aLineup({ id: 1, boatType: 'fourSweep', uids: [1, null, 3, 4] })
const list = aLineup({ id: 2, uids: [5, 6, 7] })

const seat = (lineupId: number, index: number) => ({ lineupId, index, isSwapping: true })
const gap = (lineupId: number, index: number) => ({ lineupId, index, isSwapping: false })

test.each([
  ['on somebody in a list', list, 9, 84, seat(2, 1)],
  ['on the upper edge of a row', list, 9, 60, gap(2, 1)],
  ['on its lower edge', list, 9, 107, gap(2, 2)],
  ['below the last row', list, 9, 200, gap(2, 3)],
  ['above the first one', list, 9, -10, gap(2, 0)],
  ['on their own row', list, 6, 84, undefined],
  ['on the edge of their own row', list, 6, 60, undefined],
  ['on the edge of a seat in a boat', boat, 9, 170, seat(1, 3)],
  ['above a boat', boat, 9, -10, seat(1, 0)],
  ['on an empty list', aLineup({ id: 2 }), 9, undefined, gap(2, 0)],
  ['on a closed boat', boat, 9, undefined, seat(1, 1)],
  ['on a closed boat that is full', aLineup({ boatType: 'singleScull', uids: [1] }), 9, undefined, undefined],
])('an athlete who is let go %s', (_, lineup, athleteId, y, expected) => {
  expect(targetAt(lineup, athleteId, y)).toEqual(expected)
})

test('the arrow keys come by every place once, the athlete’s own too', () => {
  expect(stopsFor([boat, list], 6).map(({ target }) => target)).toEqual([
    ...[0, 1, 2, 3].map((index) => seat(1, index)),
    gap(2, 0),
    seat(2, 0),
    undefined,
    seat(2, 2),
    gap(2, 3),
    {},
  ])
  expect(stopsFor([list], 9).at(-1)).toEqual({ target: undefined })
})

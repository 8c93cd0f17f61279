import { expect, test } from 'vitest'
import { aSquad } from '../../testing/records'
import { getColorValue, nextSquadColor, SquadColor } from './squad'

const plain = (id: number) => aSquad({ id, color: 'FFFFFF' })

test.each([
  ['its own colour', aSquad({ color: '0D53AD' }), [], '#0D53AD'],
  [
    'the first one free, past a neighbour’s',
    plain(2),
    [aSquad({ id: 9, color: 'F6A628' }), plain(2)],
    '#469752',
  ],
  ['one by its place', plain(3), [plain(1), plain(2), plain(3)], '#006471'],
  [
    'the first again after the last',
    plain(10),
    Array.from({ length: 10 }, (_, index) => plain(index + 1)),
    '#F6A628',
  ],
  ['the last one when it isn’t among them', plain(7), [], '#344A71'],
  [
    'a defined one when its text is no colour',
    aSquad({ id: 1, color: 'blue' }),
    [aSquad({ id: 1, color: 'blue' })],
    '#F6A628',
  ],
])('a squad is drawn in %s', (_, squad, squads, color) => {
  expect(getColorValue(squad, squads)).toBe(color)
})

test('a new squad gets the first colour of its team that is free', () => {
  expect(nextSquadColor([aSquad({ color: SquadColor.darkBlue })])).toBe(SquadColor.lightBlue)
  expect(nextSquadColor(Object.values(SquadColor).map((color) => aSquad({ color })))).toBeUndefined()
})

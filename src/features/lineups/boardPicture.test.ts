import { expect, test } from 'vitest'
import { aLineup } from '../../testing/records'
import { layOut } from './boardPicture'

test('a picture of the board has as many columns as fit a screen, and leaves out line-ups without seats', () => {
  const [long, short, empty] = [aLineup({ uids: [1, 2, 3] }), aLineup({ uids: [4] }), aLineup()]
  const { cards, width } = layOut([short, empty, long, short], 700)
  expect(width).toBe(700)
  expect(cards.map(({ x, y, width }) => [x, y, width])).toEqual([
    [0, 0, 346],
    [354, 0, 346],
    [0, (cards[1]?.height ?? 0) + 8, 346],
  ])
  expect(layOut([short], 700).width).toBe(346)
})

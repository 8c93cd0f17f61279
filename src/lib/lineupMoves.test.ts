import { expect, test } from 'vitest'
import { moveAthlete } from './lineupMoves'

const boat = (...uids: (number | null)[]) => ({ id: 1, boatType: 'fourSweep', uids })
const list = (...uids: number[]) => ({ id: 2, uids })

test.each([
  [
    'takes a free seat',
    { athleteId: 9, endIndex: 1 },
    [
      [1, 9, 3, 4],
      [5, 6, 7],
    ],
  ],
  [
    'sends whoever sat there ashore',
    { athleteId: 9, endIndex: 0 },
    [
      [9, null, 3, 4],
      [5, 6, 7],
    ],
  ],
  [
    'changes seats within a boat',
    { athleteId: 1, endIndex: 3 },
    [
      [4, null, 3, 1],
      [5, 6, 7],
    ],
  ],
  [
    'changes places with somebody of another line-up',
    { athleteId: 6, endIndex: 0 },
    [
      [6, null, 3, 4],
      [5, 1, 7],
    ],
  ],
  [
    'leaves no gap in a list',
    { athleteId: 6, endIndex: 1 },
    [
      [1, 6, 3, 4],
      [5, 7],
    ],
  ],
  [
    'stays in their own seat',
    { athleteId: 1, endIndex: 0 },
    [
      [1, null, 3, 4],
      [5, 6, 7],
    ],
  ],
])('an athlete who is put on a seat %s', (_, move, expected) => {
  const moved = moveAthlete([boat(1, null, 3, 4), list(5, 6, 7)], {
    endLineupId: 1,
    isSwapping: true,
    ...move,
  })
  expect(moved.map(({ uids }) => uids)).toEqual(expected)
})

test.each([
  [
    'between two others',
    { athleteId: 9, endLineupId: 2, endIndex: 1 },
    [
      [1, null],
      [5, 9, 6, 7],
    ],
  ],
  [
    'further down their list',
    { athleteId: 5, endLineupId: 2, endIndex: 2 },
    [
      [1, null],
      [6, 5, 7],
    ],
  ],
  [
    'further up',
    { athleteId: 7, endLineupId: 2, endIndex: 0 },
    [
      [1, null],
      [7, 5, 6],
    ],
  ],
  [
    'to the end',
    { athleteId: 1, endLineupId: 2 },
    [
      [null, null],
      [5, 6, 7, 1],
    ],
  ],
  [
    'into a boat that has room',
    { athleteId: 5, endLineupId: 1 },
    [
      [1, 5],
      [6, 7],
    ],
  ],
  [
    'ashore',
    { athleteId: 1 },
    [
      [null, null],
      [5, 6, 7],
    ],
  ],
  [
    'nowhere, when that line-up is gone',
    { athleteId: 1, endLineupId: 3 },
    [
      [1, null],
      [5, 6, 7],
    ],
  ],
])('an athlete can be moved %s', (_, move, expected) => {
  const moved = moveAthlete([boat(1, null), list(5, 6, 7)], { isSwapping: false, ...move })
  expect(moved.map(({ uids }) => uids)).toEqual(expected)
})

test('a full boat takes nobody in without a seat', () => {
  const full = [boat(1, 2), list(5)]
  expect(moveAthlete(full, { athleteId: 5, endLineupId: 1, isSwapping: false })).toBe(full)
})

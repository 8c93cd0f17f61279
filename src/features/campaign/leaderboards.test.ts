import { expect, test } from 'vitest'
import { aWorkout } from '../../testing/records'
import { competitionRanks, denseRanks, leaderboardOf, leaderboardWithout } from '../summaries/leaderboard'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { leaderboardUpdate } from './leaderboardUpdate'

const earned = (uid: number, points: number): WorkoutSummary => ({
  uid,
  points,
  date: 0,
  distance: 1000,
  time: 600,
  count: 1,
})
const boardOf = (...points: readonly number[]) =>
  leaderboardOf(
    points.map((each, index) => earned(index + 1, each)),
    'points',
  )

test('equals share a place, also on different days', () => {
  const board = leaderboardOf([earned(7, 50), earned(9, 80), earned(7, 70), earned(8, 120)], 'points')
  expect(board.map(({ uid, rank, points }) => [uid, rank, points])).toEqual([
    [7, 1, 120],
    [8, 1, 120],
    [9, 2, 80],
  ])
  expect(board[0]).toMatchObject({ distance: 2000, time: 1200, workoutsCount: 2 })
  expect(denseRanks([30, 30, 20, 10])).toEqual([1, 1, 2, 3])
  expect(competitionRanks([30, 30, 20, 10])).toEqual([1, 1, 3, 4])
})

/** The rows that a workout of one athlete moves on a board of so many points: by user, from and to their places. */
function moved(
  points: readonly number[],
  uid: number,
  workoutPoints: number,
  sharedWith: readonly number[] = [],
) {
  const board = boardOf(...points)
  const update = leaderboardUpdate(
    leaderboardWithout(aWorkout({ uid, points: workoutPoints, sharedWith }), board, 10),
    board,
    uid,
  )
  return update && { ...update, rows: update.rows.map(({ before, from, to }) => [before.uid, from, to]) }
}

test('an athlete passes those whom a workout has overtaken', () => {
  const ten = [100, 90, 75, 70, 60, 50, 40, 30, 20, 10]
  expect(moved(ten, 3, 10)).toEqual({
    movedUp: 1,
    comesFromAfar: false,
    rows: [
      [1, 0, 0],
      [2, 1, 1],
      [4, 2, 3],
      [3, 3, 2],
      [5, 4, 4],
    ],
  })
  expect(moved([...ten, 5, 4], 2, 65)).toEqual({
    movedUp: 6,
    comesFromAfar: true,
    rows: [
      [1, 0, 0],
      [3, 1, 2],
      [4, 2, 3],
      [5, 3, 4],
      [6, 4, 5],
      [2, 7, 1],
    ],
  })
  expect(moved(ten, 10, 5)).toBeUndefined()
  expect(moved(ten, 11, 5)).toBeUndefined()
  // The second has rowed with them, and was behind them before, too.
  expect(moved(ten, 1, 15, [1, 2])).toBeUndefined()
  expect(moved([5], 1, 5)).toBeUndefined()
})

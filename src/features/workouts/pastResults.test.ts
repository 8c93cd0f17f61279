import { expect, test } from 'vitest'
import { aUser, aWorkout } from '../../testing/records'
import { columnsOf, type PastResultsTableColumn, pastResultsOf } from './pastResults'

const users = { 1: aUser({ id: 1, firstName: 'Zoë' }), 2: aUser({ id: 2, firstName: 'ann' }) }
const on = (day: number) => ({ timestamp: day, date: `2027-01-0${day}` })
const workouts = [
  aWorkout({ id: 1, uid: 1, ...on(3), meters: 2000, workingSeconds: 450, effort: 7 }),
  aWorkout({ id: 2, uid: 2, ...on(1), meters: 2000, workingSeconds: 430 }),
  aWorkout({ id: 3, uid: 1, ...on(2), meters: 2000, workingSeconds: 440, effort: 9 }),
  aWorkout({ id: 4, uid: 2, ...on(4), meters: 2000 }),
]

const moods: Readonly<Record<string, number>> = { '2027-01-01': 0.5, '2027-01-02': 1, '2027-01-03': 0 }
const wellness = (_: number, date: string) => ({
  mood: moods[date] === undefined ? undefined : { value: moods[date], title: '', emoji: '' },
})

test('everybody’s fastest is marked', () => {
  const best = pastResultsOf(workouts, users, { column: 'rank', isAscending: true }, wellness).filter(
    ({ isPrWorkout }) => isPrWorkout,
  )
  expect(best.map(({ workout }) => workout.id)).toEqual([2, 3])
})

test.each<[PastResultsTableColumn, readonly number[], readonly number[]]>([
  ['date', [2, 3, 1, 4], [4, 1, 3, 2]],
  ['time', [4, 2, 3, 1], [1, 3, 2, 4]],
  ['pace', [4, 1, 3, 2], [2, 3, 1, 4]],
  ['athlete', [2, 4, 1, 3], [1, 3, 2, 4]],
  ['effort', [2, 4, 1, 3], [3, 1, 2, 4]],
  ['mood', [1, 2, 3, 4], [4, 3, 2, 1]],
])('in the order of %s', (column, ascending, descending) => {
  const ids = (isAscending: boolean) =>
    pastResultsOf(workouts, users, { column, isAscending }, wellness).map(({ workout }) => workout.id)
  expect([ids(true), ids(false)]).toEqual([ascending, descending])
})

test('a personal table shows what the workout isn’t measured by, and only to its athlete how they felt', () => {
  expect(columnsOf('personal', 'intervalsDistance', false)).toEqual([
    'rank',
    'date',
    'time',
    'pace',
    'effort',
  ])
  expect(columnsOf('personal', 'singleTime', true).slice(2)).toEqual([
    'distance',
    'pace',
    'effort',
    'mood',
    'sleep',
  ])
})

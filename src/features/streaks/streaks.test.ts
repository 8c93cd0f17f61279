import { afterEach, expect, test, vi } from 'vitest'
import { setNow } from '../../lib/now'
import { day } from '../../lib/spans'
import type { StreakData } from '../../lib/streaks'
import { createTestApp, settled } from '../../testing/app'
import { CreateJournalResponse, DeleteJournalResponse } from '../journal/journalsOperations'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout, DeleteWorkout } from '../workouts/workoutsOperations'
import { viewStreaks } from './streak'
import { ListStreaks } from './streaksOperations'

afterEach(() => setNow())

const streak = (start: string, end: string, count: number): StreakData => ({ start, end, count })

test('a week shows what counted, what was missed and what is still open', () => {
  // A Wednesday.
  const wednesday = new Date(2027, 2, 10, 12).getTime()
  const view = (streaks: readonly StreakData[], startOnMonday = false) => {
    const {
      streaksToDisplay: week,
      currentCount,
      didStreakToday,
      maxCount,
    } = viewStreaks(streaks, { startOnMonday }, wednesday)
    const signs = { completed: '✓', none: '·', nonCompleted: '–' }
    return [
      week[0]?.date.slice(5),
      week.map(({ status }) => signs[status]).join(''),
      currentCount,
      didStreakToday,
      maxCount,
    ]
  }
  expect(view([])).toEqual(['03-10', '·······', 0, false, 0])
  expect(view([streak('2027-03-08', '2027-03-10', 3)])).toEqual(['03-08', '✓✓✓····', 3, true, 3])
  expect(view([streak('2027-03-01', '2027-03-10', 10)])).toEqual(['03-06', '✓✓✓✓✓··', 10, true, 10])
  expect(view([streak('2027-03-08', '2027-03-09', 2)], true)).toEqual(['03-08', '✓✓·····', 2, false, 2])
  // Broken the day before yesterday.
  expect(view([streak('2027-03-04', '2027-03-08', 5)], true)).toEqual(['03-08', '✓–·····', 0, false, 5])
})

test('workouts and check-ins keep a streak alive; a day with two of them survives the loss of one, not of both', async () => {
  const noon = new Date(2027, 2, 10, 12).getTime()
  setNow(noon)
  const { store, backend } = await createTestApp('ATHLETE')
  const me = store.getState().auth.userId ?? 0
  const days = () =>
    store
      .getState()
      .streaks.overallStreaks?.map(({ start, end, count }) => [start.slice(5), end.slice(5), count])
  const log = async (timestamp: number, sharedWith = [me]) => {
    const info = {
      ...emptyWorkoutInfo,
      activity: 'running',
      workoutType: 'singleTime',
      workingSeconds: 1800,
    } as const
    const { workout } = await store
      .dispatch(
        CreateWorkout({
          info: { ...info, timestamp, groups: [1], tags: { 1: sharedWith } },
          idempotencyKey: `${timestamp} ${Math.random()}`,
        }),
      )
      .unwrap()
    return workout.id
  }
  await store.dispatch(ListStreaks())
  expect(days()).toEqual([])
  await log(noon - day)
  await log(noon - 2 * day, [backend.add('Ben').uid])
  expect(days()).toEqual([['03-09', '03-09', 1]])
  const run = await log(noon)
  await store.dispatch(CreateJournalResponse({ questionId: 1, response: 1 })).unwrap()
  expect(days()).toEqual([['03-09', '03-10', 2]])

  await store.dispatch(DeleteWorkout({ workoutId: run })).unwrap()
  await settled(store)
  expect(days()).toEqual([['03-09', '03-10', 2]])
  const [response] = store.getState().journal.responses
  if (response) await store.dispatch(DeleteJournalResponse({ response })).unwrap()
  await settled(store)
  expect(days()).toEqual([['03-09', '03-09', 1]])

  // A flight makes up for no day that was there on the way.
  vi.stubEnv('TZ', 'Europe/Berlin')
  await log(noon - 3 * day)
  vi.unstubAllEnvs()
  await settled(store)
  expect(days()).toEqual([
    ['03-09', '03-09', 1],
    ['03-07', '03-07', 1],
  ])
})

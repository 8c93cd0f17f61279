import { expect, test } from 'vitest'
import { aCalendarEntry, aWorkout } from '../../testing/records'
import type { WorkoutSpec } from '../workouts/workout'
import { emptyWorkoutInfo, taggedAthletes, type WorkoutInfo } from '../workouts/workoutInfo'
import { updateRequest } from '../workouts/workoutRequestsApi'
import { datesOf, findAssociations } from './association'
import { formComponents } from './formComponents'
import { editedWorkout, newWorkout, tagAthlete, toggleGroup } from './workoutForm'

const aSpec = (fields: Parameters<typeof aWorkout>[0] = {}): WorkoutSpec => ({
  ...aWorkout(fields),
  isTest: false,
  groupId: 1,
})

test('people are tagged in all common teams, and a team goes with its last athlete', () => {
  const start = { groups: [3], tags: { 3: [1] } }
  const both = tagAthlete(start, 5, [3, 4], true)
  expect(both).toEqual({ groups: [3, 4], tags: { 3: [1, 5], 4: [5] } })
  expect(tagAthlete(both, 5, [3, 4], false)).toEqual(start)
  expect(tagAthlete({ groups: [3], tags: { 3: [1], 4: [1] } }, 5, [3, 4], false).groups).toEqual([3])
  expect(toggleGroup(both, 3)).toEqual({ groups: [4] })
  expect(toggleGroup({ ...both, groups: [4] }, 3)).toEqual({ groups: [4, 3] })
})

test('everybody can log what they did, also without a team', () =>
  expect(taggedAthletes(newWorkout('running', { teams: [], uid: 7 }).info)).toEqual([7]))

test('an edited workout keeps its athletes: whoever corrects it doesn’t become one', () => {
  const edit = (sharedWith: readonly number[]) =>
    editedWorkout(aWorkout({ uid: 2, sharedWith }), {
      images: [],
      groups: [1],
      teamsOf: (uid) => (uid === 3 ? [1, 4] : [1]),
    })
  expect(taggedAthletes(edit([2, 3]))).toEqual([2, 3])
  expect(edit([2, 3]).groups).toEqual([1])
  expect(taggedAthletes(edit([]))).toEqual([2])
})

test('a workout that is saved as it was keeps all that it has', () => {
  const told = { notes: 'Calm', location: 'Boathouse', effort: 7, watts: 200, targetUnits: 'watts' }
  const workout = aWorkout({ ...told, integrationType: 'garmin', calendarId: 4 })
  const info = editedWorkout(workout, { images: [], groups: [1], teamsOf: () => [1] })
  expect(updateRequest(workout, info, []).updateMask?.paths).toEqual(['images'])
})

const around = (shown: string) => `title notes mediaGallery date ${shown} effort location athletes`
test.each<[string, Partial<WorkoutInfo>, string]>([
  ['a time on the rowing machine', {}, around('activity workoutType time distance pace watts strokeRate')],
  ['strength', { activity: 'lifting', workoutType: 'intervalsTime' }, around('activity time')],
  [
    'intervals in the pool',
    { activity: 'swimming', workoutType: 'intervalsTime' },
    around('activity workoutType interval time restTime distance pace activityType'),
  ],
  [
    'an imported run',
    { activity: 'running', integrationType: 'garmin' },
    'title notes mediaGallery integration effort location athletes',
  ],
])('the form of %s', (_, fields, expected) => {
  const info = {
    ...emptyWorkoutInfo,
    activity: 'rowingMachine',
    workoutType: 'singleTime',
    ...fields,
  } as const
  expect(formComponents(info, undefined, { hasSeveralTeams: false, isOwn: true }).join(' ')).toBe(expected)
})

test('what a coach planned is fixed once it is loaded', () => {
  const workoutType = 'intervalsDistance'
  const all = { hasSeveralTeams: true, isOwn: true }
  const info = { ...emptyWorkoutInfo, workoutType, workoutSpecId: 1 } as const
  expect(formComponents(info, aSpec({ workoutType, restSeconds: 60 }), all).join(' ')).toBe(
    'title notes mediaGallery date specAssignment time pace strokeRate effort athletes visibility',
  )
  expect(formComponents(info, undefined, all)).toContain('interval')
})

test('a workout may belong to the events of its day with the same plan or with none', () => {
  const at = (day: number, hour: number) => new Date(2027, 0, day, hour).getTime()
  const entry = (id: number, workoutSpecId?: number, day = 5) =>
    aCalendarEntry({ id, workoutSpecId, start: at(day, 6 + id), end: at(day, 7 + id) })
  const entries = [entry(1), entry(2, 8), entry(3, 9), entry(4, undefined, 6), entry(5, 404)]
  const specs = { 8: aSpec({ id: 8, meters: 2000 }), 9: aSpec({ id: 9, meters: 5000 }) }
  const found = findAssociations(aWorkout({ meters: 2000 }), at(5, 20), entries, specs)
  expect(found.map(({ entry, spec }) => [entry.id, spec?.id])).toEqual([
    [2, 8],
    [1, undefined],
  ])

  const [practice, second] = [entry(1), entry(2)]
  expect(datesOf(practice, [practice])).toBe('Tue 5th')
  expect(datesOf(practice, [practice, second])).toBe('Tue 5th, 7:00 AM')
  expect(datesOf({ ...practice, end: at(7, 9) }, [practice])).toBe('Tue 5th - Thu 7th')
})

import { expect, test, vi } from 'vitest'
import { Group_Sport } from '../../../protocol/gen/halvex/app/v3/groups_pb'
import { toCalendarDate } from '../../lib/dates'
import { day } from '../../lib/spans'
import { createTestApp } from '../../testing/app'
import { removeItem } from '../feed/feedItemActions'
import { currentRange } from '../timeSeries/timeSeries'
import type { GroupWorkout, Workout } from './workout'
import { emptyWorkoutInfo, type WorkoutInfo } from './workoutInfo'
import { pastResultsKey } from './workoutLists'
import {
  AddWorkouts,
  CreateWorkout,
  DeleteWorkout,
  GetWorkoutActivities,
  GetWorkoutBenchmarks,
  ListCalendarComparisons,
  ListCalendarWorkoutResults,
  ListGroupWorkouts,
  ListLoadManagements,
  ListPastWorkoutResults,
  ListWorkouts,
  UpdateWorkout,
} from './workoutsOperations'
import {
  selectActivities,
  selectCalendarComparisons,
  selectCalendarResults,
  selectLinkedWorkouts,
  selectLoadManagements,
  selectUserBenchmarkEntries,
  selectUserWorkouts,
  selectWorkout,
  selectWorkoutPost,
} from './workoutsSelectors'

vi.mock('../../design/dialogs/HXDialog', () => ({ showHXDialog: async () => true }))

async function createTraining(role: 'ATHLETE' | 'COACH' = 'ATHLETE') {
  const { store, backend } = await createTestApp(role)
  const me = store.getState().auth.userId ?? 0
  const log = async (info: Partial<WorkoutInfo>, idempotencyKey: string = crypto.randomUUID()) => {
    const filled = {
      ...emptyWorkoutInfo,
      activity: 'rowingMachine',
      groups: [1],
      tags: { 1: [me] },
      ...info,
    } as const
    return (await store.dispatch(CreateWorkout({ info: filled, idempotencyKey })).unwrap()).workout
  }
  return { store, backend, me, log, state: store.getState }
}

test('a workout that two did together is logged for both, shown as one, changed and deleted', async () => {
  const { store, backend, me, log, state } = await createTraining()
  const { uid: other } = backend.add('Ben')
  const info = { meters: 2000, workingSeconds: 480, strokeRate: 0, notes: '  ', tags: { 1: [me, other] } }
  const workout = await log(info, 'once')
  expect(await log(info, 'once')).toEqual(workout)
  expect(workout).toMatchObject({ uid: me, name: '2,000 m', sharedWith: [me, other] })
  expect([workout.strokeRate, workout.notes]).toEqual([undefined, undefined])
  expect(backend.tables.workouts.all()).toMatchObject([{ uid: me }, { uid: other, parentId: workout.id }])

  await store.dispatch(ListWorkouts({ uid: other, refresh: true })).unwrap()
  expect(selectUserWorkouts(state(), other)?.workouts).toHaveLength(1)
  expect(selectLinkedWorkouts(state(), workout.id)).toMatchObject({ shouldAppearLinked: true })
  expect(selectLinkedWorkouts(state(), workout.id + 1)).toMatchObject({ shouldAppearLinked: false })

  const edited = {
    ...emptyWorkoutInfo,
    ...workout,
    images: [],
    groups: [1],
    tags: { 1: [me, other] },
    workoutType: 'singleTime',
    meters: undefined,
    name: 'Steady',
    targetMetric: 91.6,
  } as const
  // The other one fills in the stroke rate meanwhile.
  const stored = backend.tables.workouts.get(workout.id)
  if (stored) backend.tables.workouts.put(workout.id, { ...stored, strokeRate: 24 })
  const updated = await store.dispatch(UpdateWorkout({ before: workout, info: edited })).unwrap()
  const changed = { workoutType: 'singleTime', name: 'Steady', targetMetric: 91, strokeRate: 24 }
  expect(updated).toMatchObject(changed)
  expect(updated.meters).toBeUndefined()

  const [shown] = Object.values(state().workouts.groupWorkouts)
  const elsewhere = { ...shown, id: 99, groupId: 2, workoutId: workout.id } as GroupWorkout
  store.dispatch(AddWorkouts({ workouts: [], groupWorkouts: [elsewhere] }))
  const hidden = { before: updated, info: { ...edited, removedGroups: [1] } }
  await store.dispatch(UpdateWorkout(hidden)).unwrap()
  expect(state().workouts.groupWorkouts).toHaveProperty('99')
  await store.dispatch(ListGroupWorkouts({ workoutId: workout.id })).unwrap()
  expect(state().workouts.workoutGroups[workout.id]).toEqual([])

  expect(await store.dispatch(removeItem({ workout: updated }))).toBe(true)
  expect(selectWorkout(state(), workout.id)).toBeUndefined()
  // The other keeps theirs, which stands for itself now.
  expect(selectWorkout(state(), workout.id + 1)).toBeDefined()
  expect(backend.tables.workouts.all()).toMatchObject([{ uid: other, parentId: undefined }])
})

test.each([
  ['hides all of them', true],
  ['hides one where the gateway deletes only that', false],
])('whoever deletes what they wrote down for others %s', async (_, isKnown) => {
  const { store, backend, log, state } = await createTraining('COACH')
  const crew = ['Ben', 'Cas'].map((name) => backend.add(name).uid)
  const { id } = await log({ tags: { 1: crew } })
  for (const uid of crew) await store.dispatch(ListWorkouts({ uid, refresh: true })).unwrap()
  const { unary } = backend.transport
  vi.spyOn(backend.transport, 'unary').mockImplementation((...call) => {
    if (!isKnown) delete (call[4] as { forAll?: boolean }).forAll
    return unary(...call)
  })
  await store.dispatch(DeleteWorkout({ workoutId: id, isForAll: true })).unwrap()
  expect(Object.keys(state().workouts.workouts)).toHaveLength(isKnown ? 0 : 1)
  expect(backend.tables.workouts.all()).toHaveLength(isKnown ? 0 : 1)
})

test('mentions keep the places by which the notes name people', async () => {
  const { store, backend, me, log } = await createTraining()
  const [ben, cas, dot] = ['Ben', 'Cas', 'Dot'].map((name) => backend.add(name).uid)
  const first = await log({ meters: 100, notes: '\\{0} \\{1}', mentions: [ben ?? 0, cas ?? 0] })
  const change = (before: Workout, words: Partial<WorkoutInfo>) => {
    const info = { ...emptyWorkoutInfo, ...before, images: [], tags: { 1: [me] }, ...words }
    return store.dispatch(UpdateWorkout({ before, info })).unwrap()
  }
  let before = first
  for (const mentions of [[cas, dot], [ben, dot, cas], []] as number[][]) {
    before = await change(before, { mentions })
    expect(before.mentions).toEqual(mentions)
  }
  await change(before, { mentions: [dot ?? 0] })
  // On a device whose form was open all the while.
  expect((await change(first, { notes: '\\{0}, then \\{1}' })).mentions).toEqual([ben, cas, dot])
})

test('results are compared with those of the same kind only, the fastest first', async () => {
  const { store, backend, log, state, me } = await createTraining()
  const team = backend.tables.groups.get(1)
  if (team) backend.tables.groups.put(1, { ...team, sport: Group_Sport.ROWING })
  const today = Date.now()
  const time = (workingSeconds: number, daysAgo: number, more: Partial<WorkoutInfo> = {}) =>
    log({ meters: 2000, workingSeconds, timestamp: today - daysAgo * day, ...more })
  const best = await time(420, 30)
  const last = await time(450, 10)
  const now = await time(430, 0, { calendarId: 7 })
  await time(300, 5, { meters: 1500 })
  await time(400, 5, { activity: 'rowingOnWater' })

  const results = { workout: now, uid: me }
  await store.dispatch(ListPastWorkoutResults(results)).unwrap()
  const { pastResults } = state().workouts.teams[1] ?? {}
  expect(pastResults?.[pastResultsKey(results)]?.ids).toEqual([best.id, now.id, last.id])
  expect(pastResults?.[pastResultsKey({ workout: now })]).toBeUndefined()

  const event = { calendarId: 7, groupId: 1 }
  await store.dispatch(ListCalendarWorkoutResults(event)).unwrap()
  expect(selectCalendarResults(state(), 7)).toEqual([now])
  await store.dispatch(ListCalendarComparisons(event)).unwrap()
  expect(selectCalendarComparisons(state(), 7)).toEqual({ lastAttempt: [last], personalBest: [best] })

  const lastWeek = { uid: me, range: currentRange('last7Days', Date.now()) }
  await store.dispatch(GetWorkoutActivities({ ...lastWeek, loadMore: false })).unwrap()
  expect(selectActivities(state(), lastWeek)?.workouts).toHaveLength(3)

  await store.dispatch(GetWorkoutBenchmarks({ userId: me })).unwrap()
  const entries = selectUserBenchmarkEntries(state(), me)
  expect(entries?.userWorkoutsCount).toBe(3)
  expect(entries?.benchmarks.filter(({ userBest }) => userBest)).toHaveLength(1)

  await store.dispatch(ListLoadManagements({ userId: me })).unwrap()
  const load = selectLoadManagements(state(), me)?.at(-1)
  expect([load?.uid, toCalendarDate(load?.date ?? 0)]).toEqual([me, toCalendarDate(today)])
})

test('a workout that was saved counts as logged, also when its post can’t be loaded', async () => {
  const { log, state, backend } = await createTraining()
  const shown = await log({ meters: 100 })
  expect(selectWorkoutPost(state(), shown.id)?.id).toBe(backend.tables.announcements.all()[0]?.id)

  backend.tables.groupWorkouts.put = () => {}
  const workout = await log({ meters: 200 })
  expect(selectWorkout(state(), workout.id)).toEqual(workout)
  expect(selectWorkoutPost(state(), workout.id)).toBeUndefined()
})

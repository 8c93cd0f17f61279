import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { beforeEach, expect, test, vi } from 'vitest'
import { startMembership } from '../../../backend/joining'
import { addWorkout } from '../../../backend/services/workouts'
import { CampaignSchema } from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Group_Sport, GroupSchema } from '../../../protocol/gen/halvex/app/v3/groups_pb'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { WorkoutSchema, WorkoutSpecSchema } from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { now } from '../../lib/now'
import { day } from '../../lib/spans'
import { createTestApp, loseAnswers } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { InitializeApp } from '../auth/authOperations'
import { GetPaceManagement, ListWorkoutSpecs } from '../calendar/calendarOperations'
import { takeStoredFiles } from '../files/filesOperations'
import { DiscardSubmission } from '../outbox/outboxOperations'
import type { WorkoutInfo } from '../workouts/workoutInfo'
import { typeDistance } from './measures'
import { completeWorkout, hasPeople, sendWorkout } from './submitWorkout'
import { newWorkout } from './workoutForm'
import { editWorkout, PrepareWorkoutForm } from './workoutFormOperations'

vi.mock('../../design/dialogs/HXDialog', () => ({ showHXDialog: vi.fn() }))
const dialog = vi.mocked(showHXDialog)
beforeEach(() => void dialog.mockReset().mockResolvedValue(false))

async function createForm() {
  const { store, backend, failures } = await createTestApp('ATHLETE')
  const uid = store.getState().auth.userId ?? 0
  const { info } = typeDistance(newWorkout('rowingMachine', { teams: [1], uid }), '2000')
  /** Sends it as one form does, or with another id as another. */
  const send = (filledIn: WorkoutInfo, submissionId = 'once') =>
    store.dispatch(sendWorkout(filledIn, { submissionId, groupId: 1, isFormOpen: () => true }))
  const complete = (fields: Partial<WorkoutInfo>) => store.dispatch(completeWorkout({ ...info, ...fields }))
  return { store, backend, failures, info, send, complete }
}

test('a workout without a title gets one, and what its activity doesn’t have stays out', async () => {
  const { complete } = await createForm()
  const timestamp = new Date(2027, 0, 5, 12, 30).getTime()
  expect(await complete({ timestamp, workingSeconds: 445 })).toMatchObject({
    name: 'Lunch Row',
    meters: 2000,
  })
  expect(dialog).not.toHaveBeenCalled()
  const lifted = await complete({ timestamp, activity: 'lifting', intervalCount: 4, name: 'Legs' })
  expect(lifted).toMatchObject({ name: 'Legs', meters: 0, intervalCount: undefined })
  dialog.mockResolvedValueOnce(true)
  expect(await complete({ workingSeconds: 443.4 })).toMatchObject({ workoutType: 'singleDistance' })
})

test('a target is that of the plan, by the best of the athlete, and goes with the plan', async () => {
  const { store, backend, complete } = await createForm()
  const { tables } = backend
  const { uid: ben } = backend.add('Ben')
  tables.workoutSpecs.put(
    5,
    create(WorkoutSpecSchema, { id: 5, activity: 1, workoutType: 1, groupId: 1, powerGoal: 0.9 }),
  )
  for (const [uid, watts] of [
    [store.getState().auth.userId, 300],
    [ben, 200],
  ])
    addWorkout(tables, create(WorkoutSchema, { uid, watts, activity: 1, workoutType: 1, meters: 2000 }), [1])
  await store.dispatch(GetPaceManagement({ groupId: 1 })).unwrap()
  await store.dispatch(ListWorkoutSpecs({ groupId: 1, workoutSpecIds: [5] })).unwrap()
  const targetOf = async (info: Partial<WorkoutInfo>) =>
    (await complete({ targetMetric: 199, ...info }))?.targetMetric
  expect(await targetOf({ workoutSpecId: 5 })).toBe(270)
  expect(await targetOf({ workoutSpecId: 5, tags: { 1: [ben] } })).toBe(180)
  expect(await targetOf({ workoutSpecId: undefined })).toBeUndefined()
})

test('a failed workout can be sent again, is kept once, and can then be edited without leaving its team', async () => {
  const { store, backend, failures, info, send } = await createForm()
  expect(hasPeople(store.getState(), { ...info, tags: {} })).toBe(false)
  const invalid = { ...info, watts: -1 }
  expect(await send(invalid)).toBeUndefined()
  dialog.mockResolvedValueOnce(true)
  expect(await send(invalid)).toBeUndefined()
  expect(dialog).toHaveBeenCalledTimes(3)
  expect(failures).toEqual([])

  const saved = await send({ ...info, name: 'Steady' })
  expect(saved).toMatchObject({ name: 'Steady', meters: 2000 })
  expect(await send({ ...info, name: 'Steady' })).toMatchObject({ id: saved?.id })

  const workoutId = saved?.id ?? 0
  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const edited = store.dispatch(editWorkout(workoutId))
  expect(edited).toMatchObject({ before: saved, groups: [1] })
  expect(await send({ ...info, ...edited, effort: 8 })).toMatchObject({ effort: 8, name: 'Steady' })
  expect(backend.tables.groupWorkouts.all()).toHaveLength(1)
  await send({ ...info, ...edited, groups: [] }, 'next')
  expect(backend.tables.groupWorkouts.all()).toHaveLength(0)
})

test('whoever is in two teams earns points for the challenge of the team in which they log a workout', async () => {
  const { store, backend, info } = await createForm()
  const { tables } = backend
  const uid = store.getState().auth.userId ?? 0
  const { ROWING, RUNNING } = Group_Sport
  for (const [id, sport] of [ROWING, RUNNING].map((sport, index) => [index + 1, sport] as const)) {
    tables.groups.put(id, create(GroupSchema, { ...tables.groups.get(1), id, sport }))
    const [start, end] = [now() - day, now() + day].map(timestampFromMs)
    const rules = { pointsPerMinute: { 'Rowing (machine)': 2 } }
    tables.campaigns.put(id, create(CampaignSchema, { id, sport, start, end, rules }))
  }
  const role = MembershipRole.ATHLETE
  startMembership(tables, { uid, parentId: 2, type: Membership_Type.GROUP, role })
  await store.dispatch(InitializeApp()).unwrap()
  const both = { ...info, workingSeconds: 600, groups: [1, 2], tags: { 1: [uid], 2: [uid] } }
  const log = (groupId: number) =>
    store.dispatch(sendWorkout(both, { submissionId: `for ${groupId}`, groupId, isFormOpen: () => true }))
  expect(await log(1)).toMatchObject({ campaignId: 1, points: 20 })
  expect(await log(2)).toMatchObject({ campaignId: 2, points: 20 })
})

test('a changed workout keeps what was changed elsewhere since its form was opened', async () => {
  const { store, info, send } = await createForm()
  const workoutId = (await send({ ...info, name: 'Steady' }))?.id ?? 0
  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const open = () => store.dispatch(editWorkout(workoutId)) ?? info
  const [phone, laptop] = [open(), open()]
  const images = store.dispatch(takeStoredFiles(['https://files.test/wind.png']))
  await send({ ...laptop, notes: 'Into the wind', images }, 'laptop')
  expect(await send({ ...phone, effort: 8 })).toMatchObject({
    notes: 'Into the wind',
    effort: 8,
    images: ['https://files.test/wind.png'],
  })
})

test('what is changed after a lost answer changes the workout that arrived, and makes no second one', async () => {
  const { backend, info, send } = await createForm()
  const shown = () => backend.tables.groupWorkouts.all()
  const hear = loseAnswers(backend)
  expect(await send({ ...info, name: 'Steady' })).toBeUndefined()
  hear()
  expect(shown()).toMatchObject([{ groupId: 1 }])
  expect(await send({ ...info, name: 'Steady', notes: 'Into the wind', groups: [] })).toMatchObject({ id: 1 })
  expect(backend.tables.workouts.all()).toMatchObject([{ name: 'Steady', notes: 'Into the wind' }])
  expect(shown()).toEqual([])
})

test('a change that is corrected after a lost answer takes back its own words, and nobody else’s', async () => {
  const { store, backend, info, send } = await createForm()
  const workoutId = (await send({ ...info, name: 'Steady' }))?.id ?? 0
  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const open = () => store.dispatch(editWorkout(workoutId)) ?? info
  const [phone, laptop] = [open(), open()]
  const [wind = '', boat = ''] = store.dispatch(takeStoredFiles(['wind.png', 'boat.png']))
  await send({ ...laptop, notes: 'Into the wind', images: [wind] }, 'laptop')
  const hear = loseAnswers(backend)
  expect(await send({ ...phone, effort: 8, location: 'Lake', images: [boat], groups: [] })).toBeUndefined()
  hear()
  const corrected = await send({ ...phone, effort: 7 })
  expect(corrected).toMatchObject({ notes: 'Into the wind', effort: 7, images: ['wind.png'] })
  expect(corrected?.location).toBeUndefined()
  expect(backend.tables.groupWorkouts.all()).toMatchObject([{ groupId: 1 }])
})

test('whoever is logged together after a lost answer has what the form says last, and nobody else has any of it', async () => {
  const { store, backend, info, send } = await createForm()
  const me = store.getState().auth.userId ?? 0
  const [ben = 0, cas = 0] = ['Ben', 'Cas'].map((name) => backend.add(name).uid)
  const hear = loseAnswers(backend)
  await send({ ...info, meters: 200, tags: { 1: [me, ben] } })
  hear()
  expect(backend.tables.workouts.all()).toMatchObject([{ uid: me }, { uid: ben }])
  await send({ ...info, tags: { 1: [ben, cas] } })
  expect(backend.tables.workouts.all()).toMatchObject([
    { uid: ben, meters: 2000 },
    { uid: cas, meters: 2000 },
  ])
})

test('whoever is added to a workout by a change that is corrected or given up after a lost answer is gone again', async () => {
  const { store, backend, info, send } = await createForm()
  const me = store.getState().auth.userId ?? 0
  const [ben = 0, cas = 0, dot = 0] = ['Ben', 'Cas', 'Dot'].map((name) => backend.add(name).uid)
  const saved = await send({ ...info, tags: { 1: [me, ben] } })
  const before = backend.tables.workouts.all()
  const crew = () => backend.tables.workouts.all().map(({ uid, sharedWith }) => [uid, ...sharedWith])
  const workoutId = saved?.id ?? 0
  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const form = store.dispatch(editWorkout(workoutId)) ?? info

  const hear = loseAnswers(backend)
  await send({ ...form, tags: { 1: [me, ben, cas] } }, 'change')
  hear()
  await send({ ...form, tags: { 1: [me, ben, dot] } }, 'change')
  const all = [me, ben, dot]
  expect(crew()).toEqual(all.map((uid) => [uid, ...all]))

  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const next = store.dispatch(editWorkout(workoutId)) ?? info
  const hearAgain = loseAnswers(backend)
  await send({ ...next, effort: 9, tags: { 1: [...all, cas] } }, 'next')
  hearAgain()
  expect(crew()).toHaveLength(4)
  store.dispatch(DiscardSubmission({ id: 'next' }))
  await waitUntil(() => crew().length === 3)
  expect(backend.tables.workouts.get(workoutId)?.effort).toBe(before[0]?.effort)
})

test('a workout that is given up after a lost answer is deleted, also for others who trained along', async () => {
  const { store, backend, info, send } = await createForm()
  const { uid: ben } = backend.add('Ben')
  const hear = loseAnswers(backend)
  await send({ ...info, tags: { 1: [store.getState().auth.userId ?? 0, ben] } })
  hear()
  expect(backend.tables.workouts.all()).toHaveLength(2)
  store.dispatch(DiscardSubmission({ id: 'once' }))
  await waitUntil(() => backend.tables.workouts.all().length === 0)
})

test('a team keeps the post of a workout that was nearly taken out of it while the line was down', async () => {
  const { store, backend, info, send } = await createForm()
  const workoutId = (await send({ ...info, name: 'Steady' }))?.id ?? 0
  await store.dispatch(PrepareWorkoutForm({ workoutId })).unwrap()
  const form = store.dispatch(editWorkout(workoutId)) ?? info
  const posts = backend.tables.announcements.all()
  const reach = loseAnswers(backend, false)
  expect(await send({ ...form, groups: [] })).toBeUndefined()
  reach()
  expect(await send({ ...form, effort: 7 })).toMatchObject({ effort: 7 })
  expect(backend.tables.announcements.all()).toEqual(posts)
})

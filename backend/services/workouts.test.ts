import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, onTestFinished, test } from 'vitest'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Feed } from '../../protocol/gen/halvex/app/v3/feed_pb'
import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import { Membership_Type, MembershipRole, Memberships } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  Workout_Activity,
  Workout_Type,
  WorkoutSpecSchema,
} from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { setNow } from '../../src/lib/now'
import { createTestBackend } from '../../src/testing/backend'
import { startMembership } from '../joining'

const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE, meters: 5000 }

async function createTeam() {
  const backend = await createTestBackend()
  const workouts = createClient(Workouts, backend.transport)
  const add = (name: string, role?: 'COACH' | 'CAPTAIN' | 'SUPPORTER') => {
    const { uid, token } = backend.add(name, role)
    return { uid, as: { headers: { authorization: `Bearer ${token}` } } }
  }
  return { tables: backend.tables, transport: backend.transport, workouts, add }
}

test('a workout is for its athlete, their coaches and the teams that it is shown in', async () => {
  const { tables, workouts, add } = await createTeam()
  const [ann, ben, coach, fan] = [add('Ann'), add('Ben'), add('Cas', 'COACH'), add('Fay', 'SUPPORTER')]
  const captain = add('Cleo', 'CAPTAIN')
  const { id } = await workouts.createWorkout({ ...run, uid: ann.uid, sharedWith: [ann.uid] }, ann.as)
  expect(await workouts.getWorkout({ id }, coach.as)).toMatchObject(run)
  await expect(workouts.getWorkout({ id }, ben.as)).rejects.toThrow('isn’t shown')
  await expect(workouts.deleteWorkout({ id }, captain.as)).rejects.toThrow('Only its athlete')
  expect((await workouts.listWorkouts({ uid: ann.uid }, ben.as)).workouts).toEqual([])
  expect((await workouts.listWorkouts({ groupId: 1 }, ben.as)).workouts).toEqual([])

  const toTeam = { id, addGroups: [1], updateMask: { paths: ['addGroups'] } }
  await expect(workouts.updateWorkout(toTeam, ben.as)).rejects.toThrow('Only those who took part')
  const withStranger = { id, sharedWith: [ann.uid, 99], updateMask: { paths: ['sharedWith'] } }
  await expect(workouts.updateWorkout(withStranger, ann.as)).rejects.toThrow('of your teams')
  await workouts.updateWorkout(toTeam, ann.as)
  expect(await workouts.getWorkout({ id }, ben.as)).toMatchObject(run)
  await expect(workouts.deleteWorkout({ id }, ben.as)).rejects.toThrow('Only its athlete')

  await expect(workouts.createWorkout({ ...run, groupIds: [1] }, fan.as)).rejects.toThrow('role')
  await expect(workouts.createWorkout({ ...run, uid: ann.uid }, fan.as)).rejects.toThrow('of your teams')
  await expect(workouts.createWorkout({ ...run, uid: 99 }, ann.as)).rejects.toThrow('of your teams')
  await expect(workouts.createWorkout({ ...run, meters: -1 }, ann.as)).rejects.toThrow('meters')
  expect(tables.workouts.all()).toHaveLength(1)

  await workouts.deleteWorkout({ id }, coach.as)
  expect([tables.announcements.all(), tables.groupWorkouts.all()]).toEqual([[], []])
})

test('all who trained together know of each other, and whoever deletes their workout leaves the others theirs', async () => {
  const { tables, workouts, add } = await createTeam()
  const [ann, ben, cy] = [add('Ann'), add('Ben'), add('Cy')]
  const workoutOf = ({ uid }: { uid: number }) => tables.workouts.by('uid', uid)[0]
  const tag = (athlete: typeof ann, sharedWith: number[]) =>
    workouts.updateWorkout(
      { id: workoutOf(athlete)?.id, sharedWith, updateMask: { paths: ['sharedWith'] } },
      athlete.as,
    )
  const known = () =>
    tables.workouts.all().map(({ uid, parentId, sharedWith }) => [uid, parentId, ...sharedWith])

  const both = [ann.uid, ben.uid]
  const first = await workouts.createWorkout(
    { ...run, uid: ann.uid, sharedWith: [...both, ben.uid], groupIds: [1], effort: 9, notes: 'Sore' },
    ann.as,
  )
  expect([workoutOf(ben)?.effort, workoutOf(ben)?.notes]).toEqual([undefined, undefined])
  const all = [...both, cy.uid]
  await tag(ben, all)
  await tag(ann, all)
  expect(known()).toEqual([
    [ann.uid, undefined, ...all],
    [ben.uid, first.id, ...all],
    [cy.uid, first.id, ...all],
  ])
  expect(tables.announcements.all()).toHaveLength(3)

  await expect(workouts.deleteWorkout({ id: first.id }, ben.as)).rejects.toThrow('Only its athlete')
  await workouts.deleteWorkout({ id: first.id }, ann.as)
  const others = [ben.uid, cy.uid]
  expect(known()).toEqual([
    [ben.uid, undefined, ...others],
    [cy.uid, workoutOf(ben)?.id, ...others],
  ])
})

test('whoever trained along has what both did, and a target of their own, but not the other’s watch', async () => {
  const { tables, workouts, add } = await createTeam()
  const [ann, ben] = [add('Ann'), add('Ben')]
  tables.workoutSpecs.put(5, create(WorkoutSpecSchema, { id: 5, groupId: 1, powerGoal: 0.9 }))
  const row = { ...run, activity: Workout_Activity.ROWING_MACHINE, meters: 2000 }
  await workouts.createWorkout({ ...row, uid: ben.uid, groupIds: [1], watts: 300 }, ben.as)
  // What his team isn't shown, nobody reads off a target.
  await workouts.createWorkout({ ...row, uid: ben.uid, watts: 400 }, ben.as)
  const pieces = {
    ...row,
    name: 'Pieces',
    workoutType: Workout_Type.INTERVALS_DISTANCE,
    workingSeconds: 1600,
    intervalCount: 4,
    restSeconds: 90,
    strokeRate: 28,
    watts: 250,
    location: 'Boathouse',
  }
  const { id } = await workouts.createWorkout(
    {
      ...pieces,
      uid: ann.uid,
      workoutSpecId: 5,
      targetMetric: 199,
      integrationType: Integration_Type.GARMIN,
      integrationId: 'of her watch',
    },
    ann.as,
  )
  const change = { totalCalories: 500, avgHeartRate: 148, sharedWith: [ann.uid, ben.uid] }
  await workouts.updateWorkout({ ...change, id, updateMask: { paths: Object.keys(change) } }, ann.as)
  const own = tables.workouts.by('uid', ben.uid).at(-1)
  expect(own).toMatchObject({ ...pieces, workoutSpecId: 5, targetMetric: 270, recordedBy: ann.uid })
  for (const field of ['totalCalories', 'avgHeartRate', 'integrationType', 'integrationId'] as const)
    expect(own?.[field]).toBeUndefined()
})

test('a former member changes their workouts out of the team’s sight, and nothing that they wrote down for others', async () => {
  const { tables, transport, workouts, add } = await createTeam()
  const [ann, ben, coach] = [add('Ann'), add('Ben'), add('Cas', 'COACH')]
  const { id: his } = await workouts.createWorkout(
    { ...run, uid: ben.uid, sharedWith: [ben.uid, ann.uid] },
    ann.as,
  )
  const { id } = await workouts.createWorkout({ ...run, uid: ann.uid, groupIds: [1] }, ann.as)
  const feed = async () => (await createClient(Feed, transport).getGroupFeed({ groupId: 1 }, coach.as)).items
  const [membership] = tables.memberships.by('uid', ann.uid)
  await createClient(Memberships, transport).endMembership({ id: membership?.id }, coach.as)
  expect(await feed()).toHaveLength(1)
  const change = { name: 'You are all idiots', addMentions: [coach.uid] }
  const updateMask = { paths: ['name', 'mentions'] }
  expect(await workouts.updateWorkout({ ...change, id, updateMask }, ann.as)).toMatchObject({ id })
  expect(await feed()).toEqual([])
  expect(tables.notifications.by('uid', coach.uid)).toEqual([])

  await expect(workouts.getWorkout({ id: his }, ann.as)).rejects.toThrow('isn’t shown')
  await expect(workouts.updateWorkout({ ...change, id: his, updateMask }, ann.as)).rejects.toThrow(
    'took part',
  )
  await expect(workouts.deleteWorkout({ id: his }, ann.as)).rejects.toThrow('Only its athlete')
  // Nor do they reach it by their own of the same training.
  const [own] = tables.workouts.by('uid', ann.uid)
  const without = { id: own?.id, knownSharedWith: [ben.uid], updateMask: { paths: ['sharedWith'] } }
  await workouts.updateWorkout(without, ann.as)
  await workouts.deleteWorkout({ id: own?.id, forAll: true }, ann.as)
  expect(tables.workouts.get(his ?? 0)).toMatchObject({ sharedWith: [ben.uid] })
})

test('the best of others is the best that their team is shown; what somebody did most took the most time', async () => {
  const { workouts, add } = await createTeam()
  const [ann, ben, coach] = [add('Ann'), add('Ben'), add('Cas', 'COACH')]
  const log = (fields: Parameters<typeof workouts.createWorkout>[0]) =>
    workouts.createWorkout({ ...run, uid: ann.uid, ...fields }, ann.as)
  await log({ workingSeconds: 1200, groupIds: [1] })
  await log({ workingSeconds: 1080 })
  await log({ workingSeconds: 6840, activity: Workout_Activity.CYCLING })
  const bestFor = async ({ as }: typeof ann) => {
    const question = { groupId: 1, userId: ann.uid }
    const { workouts: best } = await workouts.getWorkoutsByBenchmark(question, as)
    const { benchmarks } = await workouts.getWorkoutBenchmarks(question, as)
    const { users } = await workouts.listGroupBenchmarks(question, as)
    return [
      best.find((one) => one.unitFilterValue === run.meters)?.userWorkout?.workingSeconds,
      benchmarks.find((one) => one.unitFilterValue === run.meters)?.userWorkingSeconds,
      users[0]?.benchmarks[0]?.userWorkingSeconds,
    ]
  }
  expect(await bestFor(ben)).toEqual([1200, 1200, 1200])
  expect(await bestFor(coach)).toEqual([1200, 1200, 1200])
  expect(await bestFor(ann)).toEqual([1080, 1080, 1080])
  const compared = { uid: ann.uid, includeLastAttemptAndBest: true }
  expect((await workouts.listWorkouts(compared, ben.as)).personalBest).toMatchObject([
    { workingSeconds: 1200 },
  ])
  expect((await workouts.getTopWorkoutActivity({ userId: ann.uid }, ann.as)).topActivity).toMatchObject({
    activity: 'Cycling',
    count: 1,
    percentOfTotal: 75,
  })
})

test('intervals are compared whatever their rest, unless one is named', async () => {
  const { workouts, add } = await createTeam()
  const { uid, as } = add('Ann')
  const pieces = { ...run, uid, workoutType: Workout_Type.INTERVALS_DISTANCE, intervalCount: 8 }
  for (const restSeconds of [0, 60, 120]) await workouts.createWorkout({ ...pieces, restSeconds }, as)
  const rests = async (restSeconds: number) =>
    (await workouts.listWorkouts({ uid, where: { restSeconds } }, as)).workouts.map((one) => one.restSeconds)
  expect(await rests(0)).toHaveLength(3)
  expect(await rests(60)).toEqual([60])
})

test('intervals count whole, and the team’s average is that of those who have a result', async () => {
  const { workouts, add } = await createTeam()
  const [{ uid, as }] = [add('Ann'), add('Ben')]
  const log = (fields: Parameters<typeof workouts.createWorkout>[0]) =>
    workouts.createWorkout({ ...run, uid, sharedWith: [uid], groupIds: [1], ...fields }, as)
  const half = { meters: 500, workingSeconds: 480, intervalCount: 4 }
  await log({ ...half, workoutType: Workout_Type.INTERVALS_DISTANCE })
  await log({ ...half, workoutType: Workout_Type.INTERVALS_TIME })
  const { summaries } = await workouts.listWorkoutSummaries({ groupId: 1, userId: uid }, as)
  expect(summaries).toMatchObject([{ distance: 2500, time: 2400 }])

  await log({ workingSeconds: 1200 })
  const { benchmarks } = await workouts.getWorkoutBenchmarks({ groupId: 1, userId: uid }, as)
  const own = benchmarks.find(({ unitFilterValue }) => unitFilterValue === run.meters)
  expect(own?.teamAverage).toBe(own?.userBest)
})

test('a workout that one team sees no longer stays in the other, with what was said there', async () => {
  const { tables, transport, workouts, add } = await createTeam()
  const [{ uid, as }, ben] = [add('Ann'), add('Ben')]
  const role = MembershipRole.ATHLETE
  startMembership(tables, { uid, parentId: 2, type: Membership_Type.GROUP, role })
  // Of Ben, who trained along, his own team alone hears.
  const sharedWith = [uid, ben.uid]
  const shown = { groupIds: [2, 1], mentions: [ben.uid] }
  const { id } = await workouts.createWorkout({ ...run, ...shown, uid, sharedWith }, as)
  expect(tables.notifications.all()).toMatchObject([
    { uid: ben.uid, groupId: 1 },
    { uid: ben.uid, groupId: 1 },
  ])
  const [theirs] = tables.announcements.all()
  await createClient(Comments, transport).createComment({ announcementId: theirs?.id, text: 'Fast!' }, as)
  await workouts.updateWorkout({ id, removeGroups: [1], updateMask: { paths: ['removeGroups'] } }, as)
  expect(tables.announcements.all()).toMatchObject([
    { uid, groupId: 2 },
    { uid: ben.uid, groupId: 1 },
  ])
  expect(tables.comments.all()).toHaveLength(1)
  // Captains look after what their own team is shown.
  await expect(workouts.deleteWorkout({ id }, add('Cleo', 'CAPTAIN').as)).rejects.toThrow('Only its athlete')
})

test('a workout counts for the day on the clocks where it was logged', async () => {
  setNow(Date.parse('2027-03-07'))
  onTestFinished(() => setNow())
  const { workouts, add } = await createTeam()
  const { uid, as } = add('Ann')
  const at = (date: string) => timestampFromMs(Date.parse(date))
  // Late in the evening, when it is the next day in most of the world, and early on a day that hasn't begun there.
  for (const [timezone, time] of [
    ['Pacific/Pago_Pago', '2027-03-05T23:30-11:00'],
    ['Pacific/Kiritimati', '2027-03-05T00:30+14:00'],
  ] as const)
    await workouts.createWorkout(
      { ...run, workingSeconds: 1200, uid, sharedWith: [uid], timezone, timestamp: at(time) },
      as,
    )
  const [day, dayAfter] = ['2027-03-05', '2027-03-06'].map(at)
  const of = async (startTime?: Timestamp, endTime = startTime) => {
    const period = { groupId: 1, userId: uid, startTime, endTime }
    const { summaries } = await workouts.listWorkoutSummaries(period, as)
    const { workouts: listed } = await workouts.listWorkoutActivities(period, as)
    return [listed.length, ...summaries.map(({ date, distance }) => [date?.day, distance])]
  }
  expect(await of(day, dayAfter)).toEqual([2, [5, 10_000]])
  expect(await of(dayAfter)).toEqual([0])
  const { users } = await workouts.listGroupBenchmarks({ groupId: 1 }, as)
  expect(users[0]?.benchmarks[0]?.userTimestamp).toEqual(day)
})

import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { createTestBackend } from '../../src/testing/backend'

const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE, meters: 5000 }

async function createTeam() {
  const backend = await createTestBackend()
  const workouts = createClient(Workouts, backend.transport)
  const add = (name: string, role?: 'COACH' | 'SUPPORTER') => {
    const { uid, token } = backend.add(name, role)
    return { uid, as: { headers: { authorization: `Bearer ${token}` } } }
  }
  return { tables: backend.tables, workouts, add }
}

test('a workout is for its athlete, their coaches and the teams that it is shown in', async () => {
  const { tables, workouts, add } = await createTeam()
  const [ann, ben, coach, fan] = [add('Ann'), add('Ben'), add('Cas', 'COACH'), add('Fay', 'SUPPORTER')]
  const { id } = await workouts.createWorkout({ ...run, uid: ann.uid, sharedWith: [ann.uid] }, ann.as)
  expect(await workouts.getWorkout({ id }, coach.as)).toMatchObject(run)
  await expect(workouts.getWorkout({ id }, ben.as)).rejects.toThrow('isn’t shown')
  expect((await workouts.listWorkouts({ uid: ann.uid }, ben.as)).workouts).toEqual([])
  expect((await workouts.listWorkouts({ groupId: 1 }, ben.as)).workouts).toEqual([])

  const toTeam = { id, addGroups: [1], updateMask: { paths: ['addGroups'] } }
  await expect(workouts.updateWorkout(toTeam, ben.as)).rejects.toThrow('Only those who took part')
  await workouts.updateWorkout(toTeam, ann.as)
  expect(await workouts.getWorkout({ id }, ben.as)).toMatchObject(run)
  await expect(workouts.deleteWorkout({ id }, ben.as)).rejects.toThrow('Only its athlete')

  await expect(workouts.createWorkout({ ...run, groupIds: [1] }, fan.as)).rejects.toThrow('role')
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
    { ...run, uid: ann.uid, sharedWith: both, groupIds: [1] },
    ann.as,
  )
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

test('a workout counts for the day on the clocks where it was logged', async () => {
  const { workouts, add } = await createTeam()
  const { uid, as } = add('Ann')
  const at = (date: string) => timestampFromMs(Date.parse(date))
  // Late in the evening, when it is the next day in most of the world, and early on a day that hasn't begun there.
  for (const [timezone, time] of [
    ['Pacific/Pago_Pago', '2027-03-05T23:30-11:00'],
    ['Pacific/Kiritimati', '2027-03-05T00:30+14:00'],
  ] as const)
    await workouts.createWorkout({ ...run, uid, sharedWith: [uid], timezone, timestamp: at(time) }, as)
  const [day, dayAfter] = ['2027-03-05', '2027-03-06'].map(at)
  const of = async (startTime?: Timestamp, endTime = startTime) => {
    const period = { groupId: 1, userId: uid, startTime, endTime }
    const { summaries } = await workouts.listWorkoutSummaries(period, as)
    const { workouts: listed } = await workouts.listWorkoutActivities(period, as)
    return [listed.length, ...summaries.map(({ date, distance }) => [date?.day, distance])]
  }
  expect(await of(day, dayAfter)).toEqual([2, [5, 10_000]])
  expect(await of(dayAfter)).toEqual([0])
})

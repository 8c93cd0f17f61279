import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { createTestBackend } from '../../src/testing/backend'

test('a workout is for its athlete, their coaches and the teams that it is shown in', async () => {
  const backend = await createTestBackend()
  const workouts = createClient(Workouts, backend.transport)
  const add = (name: string, role?: 'COACH' | 'SUPPORTER') => {
    const { uid, token } = backend.add(name, role)
    return { uid, as: { headers: { authorization: `Bearer ${token}` } } }
  }
  const [ann, ben, coach, fan] = [add('Ann'), add('Ben'), add('Cas', 'COACH'), add('Fay', 'SUPPORTER')]
  const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE, meters: 5000 }

  const { id } = await workouts.createWorkout({ ...run, uid: ann.uid, sharedWith: [ann.uid] }, ann.as)
  expect(await workouts.getWorkout({ id }, coach.as)).toMatchObject(run)
  await expect(workouts.getWorkout({ id }, ben.as)).rejects.toThrow('isn’t shown')
  expect((await workouts.listWorkouts({ uid: ann.uid }, ben.as)).workouts).toEqual([])
  expect((await workouts.listWorkouts({ groupId: 1 }, ben.as)).workouts).toEqual([])

  const toTeam = { id, addGroups: [1], updateMask: { paths: ['addGroups'] } }
  await expect(workouts.updateWorkout(toTeam, ben.as)).rejects.toThrow('Only those who took part')
  await workouts.updateWorkout(toTeam, ann.as)
  expect(await workouts.getWorkout({ id }, ben.as)).toMatchObject(run)
  await expect(workouts.deleteWorkout({ id }, ben.as)).rejects.toThrow('Only those who took part')

  await expect(workouts.createWorkout({ ...run, groupIds: [1] }, fan.as)).rejects.toThrow('role')
  await expect(workouts.createWorkout({ ...run, uid: 99 }, ann.as)).rejects.toThrow('of your teams')
  await expect(workouts.createWorkout({ ...run, meters: -1 }, ann.as)).rejects.toThrow('meters')
  expect(backend.tables.workouts.all()).toHaveLength(1)

  await workouts.deleteWorkout({ id }, coach.as)
  const { announcements, groupWorkouts } = backend.tables
  expect([announcements.all(), groupWorkouts.all()]).toEqual([[], []])
})

import { expect, test } from 'vitest'
import { createTestApp } from '../../testing/app'
import { CreateGroup } from '../groups/groupsOperations'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { type Content, openContent } from './openContent'

test('a workout opens in its team, whether it or its post is named; in a team that one has left, nothing changes', async () => {
  const { store } = await createTestApp('ATHLETE')
  const uid = store.getState().auth.userId ?? 0
  const info = { ...emptyWorkoutInfo, meters: 2000, workingSeconds: 480, groups: [1], tags: { 1: [uid] } }
  const created = await store.dispatch(CreateWorkout({ info, idempotencyKey: 'once' })).unwrap()
  const workoutId = created.workout.id
  const { id: other } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()

  const opened: unknown[] = []
  const open = async (kind: Content['kind'], id = 0, rest: Partial<Content> = {}) => {
    const opener = {
      open: async (route: { name: string }, args: unknown) => void opened.push([route.name, args]),
      toFirstPage: async () => true,
    }
    await store.dispatch(openContent({ team: 1, kind, id, ...rest }, opener))
    return store.getState().groups.selectedGroup
  }
  expect(await open('postOfWorkout', workoutId, { isShared: true })).toBe(1)
  expect(await open('post', created.announcement?.id, { commentId: 7 })).toBe(1)
  expect(await open('workout', workoutId, { team: other })).toBe(other)
  expect(await open('workout', workoutId, { team: 4711 })).toBe(other)
  const page = ['WorkoutRoute', { workoutId }]
  expect(opened).toEqual([page, ['WorkoutRoute', { workoutId, commentId: 7 }], page, page])

  await expect(open('workout', 4711)).rejects.toThrow()
  expect(opened).toHaveLength(4)
})

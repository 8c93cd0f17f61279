import { expect, test } from 'vitest'
import { createTestApp, settled } from '../../testing/app'
import { checklistItems, isNewUser } from './task'
import { CreateTask, DismissOnboardingChecklist, GetTasks } from './tasksOperations'

test('a step is ticked off once, for this user alone, and a closed list stays closed', async () => {
  const { store, identity, backend } = await createTestApp('ATHLETE')
  const types = () => store.getState().tasks.items?.map(({ taskType }) => taskType)
  await store.dispatch(CreateTask({ taskType: 'logWorkout' })).unwrap()
  expect(types()).toEqual(['team', 'logWorkout'])

  await store.dispatch(CreateTask({ taskType: 'inviteTeam' })).unwrap()
  await store.dispatch(CreateTask({ taskType: 'inviteTeam' })).unwrap()
  await store.dispatch(DismissOnboardingChecklist()).unwrap()
  const all = ['team', 'logWorkout', 'inviteTeam', 'onboardingChecklist']
  expect(types()).toEqual(all)
  await store.dispatch(GetTasks()).unwrap()
  expect(types()).toEqual(all)

  identity.become(backend.add('Ben').firebaseUid)
  await settled(store)
  expect(types()).toEqual(['team'])
})

test('coaches see all rows, athletes those that are theirs to do', () => {
  const tasks = [{ id: 1, uid: 1, taskType: 'logWorkout', createdAt: 0 }] as const
  const shown = (role: 'coach' | 'athlete') =>
    checklistItems(tasks, role).map(({ type, isCompleted }) => `${isCompleted ? '✓' : ' '}${type}`)
  expect(shown('athlete')).toEqual(['✓team', '✓logWorkout', ' completeWellness', ' inviteTeam'])
  expect(shown('coach')).toHaveLength(6)
  expect([new Date(2025, 3, 15, 23, 59), new Date(2025, 3, 16)].map((day) => isNewUser(+day))).toEqual([
    false,
    true,
  ])
})

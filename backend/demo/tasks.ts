import { Tasks, Task_TaskType as TaskType } from '../../protocol/gen/halvex/app/v3/tasks_pb'
import type { Demo } from './team'

/** Most have closed the checklist long ago; the athlete has one step left. */
export async function addTasks({ member }: Demo): Promise<void> {
  for (const account of ['coach', 'captain', 'parent'])
    await member(account).as(Tasks).dismissOnboardingChecklist({})
  for (const taskType of [TaskType.LOG_WORKOUT, TaskType.COMPLETE_WELLNESS])
    await member('athlete').as(Tasks).createTask({ taskType })
}

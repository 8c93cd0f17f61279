import {
  type Task as TaskMessage,
  Tasks,
  Task_TaskType as WireTaskType,
} from '../../../protocol/gen/halvex/app/v3/tasks_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import type { Task, TaskType } from './task'

const wireTaskType = wireEnum<TaskType>({
  team: WireTaskType.TEAM,
  addPractice: WireTaskType.ADD_PRACTICE,
  logWorkout: WireTaskType.LOG_WORKOUT,
  uploadVideo: WireTaskType.UPLOAD_VIDEO,
  completeWellness: WireTaskType.COMPLETE_WELLNESS,
  inviteTeam: WireTaskType.INVITE_TEAM,
  onboardingChecklist: WireTaskType.ONBOARDING_CHECKLIST,
})

export function createTasksApi(gateway: Gateway) {
  const tasks = gateway.client(Tasks)
  return {
    listTasks: async () => gateway.records((await tasks.listTasks({})).tasks, taskFrom),
    createTask: async (taskType: TaskType) =>
      taskFrom(await tasks.createTask({ taskType: wireTaskType.to(taskType) })),
    dismissOnboardingChecklist: async () => taskFrom(await tasks.dismissOnboardingChecklist({})),
  }
}

const taskFrom = (message: TaskMessage): Complete<Task> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  taskType: wireTaskType.need(message.taskType, 'task type'),
  createdAt: timeFrom(message.createdAt) ?? 0,
})

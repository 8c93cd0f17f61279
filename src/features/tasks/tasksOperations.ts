import { load, operation } from '../../store/operation'
import type { TaskType } from './task'

/** The steps that the signed-in user has done. */
export const GetTasks = load('GetTasks', (_, { services }) => services.tasks.listTasks())

/** Ticks off a step. Where that fails, the next time it is done ticks it off. */
export const CreateTask = operation(
  'CreateTask',
  ({ taskType }: { taskType: TaskType }, { services }) => services.tasks.createTask(taskType),
  { failure: 'nobody' },
)

/** Closes the list for good. */
export const DismissOnboardingChecklist = operation('DismissOnboardingChecklist', (_, { services }) =>
  services.tasks.dismissOnboardingChecklist(),
)

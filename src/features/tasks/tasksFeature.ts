import type { Feature } from '../../store/feature'
import { createTasksApi } from './tasksApi'
import { tasksListeners } from './tasksListeners'
import { type TasksState, tasksReducer } from './tasksSlice'

declare module '../../store/state' {
  interface AppState {
    readonly tasks: TasksState
  }
  interface Services {
    readonly tasks: ReturnType<typeof createTasksApi>
  }
}

export const tasksFeature: Feature = {
  state: { tasks: tasksReducer },
  services: { tasks: createTasksApi },
  listeners: tasksListeners,
}

import { createReducer, isAnyOf } from '@reduxjs/toolkit'
import { hasTaskOfType, type Task } from './task'
import { CreateTask, DismissOnboardingChecklist, GetTasks } from './tasksOperations'

export interface TasksState {
  /** The steps that the signed-in user has done, one of each kind; nothing until they were loaded once. */
  readonly items?: readonly Task[]
}

const empty: TasksState = {}

export const tasksReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetTasks.fulfilled, (state, { payload }) => {
      state.items = [...payload]
    })
    .addMatcher(
      isAnyOf(CreateTask.fulfilled, DismissOnboardingChecklist.fulfilled),
      (state, { payload: task }) => {
        // Before the first load there is nothing to add to: it brings this one too.
        if (state.items && !hasTaskOfType(state.items, task.taskType)) state.items.push(task)
      },
    ),
)

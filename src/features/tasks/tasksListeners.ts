import type { UnknownAction } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { hasSignedIn } from '../auth/authSelectors'
import { CreateEvent, CreateSchedule } from '../calendar/calendarOperations'
import { CreateJournalResponse } from '../journal/journalsOperations'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { hasTaskOfType, type TaskType } from './task'
import { CreateTask, GetTasks } from './tasksOperations'

/** The step of the checklist that somebody has done with this. */
function stepOf(action: UnknownAction): TaskType | undefined {
  if (CreateEvent.fulfilled.match(action) || CreateSchedule.fulfilled.match(action)) return 'addPractice'
  if (CreateWorkout.fulfilled.match(action)) return 'logWorkout'
  if (CreateJournalResponse.fulfilled.match(action)) return 'completeWellness'
  if (CreateAnnouncement.fulfilled.match(action) && action.payload.data.type === 'video') return 'uploadVideo'
  return undefined
}

export const tasksListeners: Listeners = (listen) => {
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(GetTasks()) })

  listen({
    predicate: (action) => stepOf(action) !== undefined,
    effect(action, { dispatch, getState }) {
      const taskType = stepOf(action)
      if (taskType && !hasTaskOfType(getState().tasks.items ?? [], taskType))
        void dispatch(CreateTask({ taskType }))
    },
  })
}

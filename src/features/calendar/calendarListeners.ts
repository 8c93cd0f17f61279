import type { Listeners } from '../../store/listeners'
import { onTeamSelected } from '../groups/onTeamSelected'
import { hasTaskOfType } from '../tasks/task'
import { CreateTask } from '../tasks/tasksOperations'
import { CreateEvent, GetPaceManagement } from './calendarOperations'

export const calendarListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetPaceManagement({ groupId })))

  // A step of the checklist that new coaches are led through.
  listen({
    actionCreator: CreateEvent.fulfilled,
    effect(_, { dispatch, getState }) {
      if (!hasTaskOfType(getState().tasks.items ?? [], 'addPractice'))
        void dispatch(CreateTask({ taskType: 'addPractice' }))
    },
  })
}

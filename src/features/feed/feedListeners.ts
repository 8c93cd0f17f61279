import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { hasSignedIn } from '../auth/authSelectors'
import { onTeamSelected } from '../groups/onTeamSelected'
import { RemoveUserFromGroup } from '../memberships/membershipsOperations'
import { hasTaskOfType, type TaskType } from '../tasks/task'
import { CreateTask, GetTasks } from '../tasks/tasksOperations'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { GetFeed } from './feedOperations'

interface StoreAccess {
  readonly dispatch: AppDispatch
  readonly getState: () => AppState
}

/** Ticks off a step of the checklist that new members are led through. */
function tickOff(taskType: TaskType, { dispatch, getState }: StoreAccess) {
  if (!hasTaskOfType(getState().tasks.items ?? [], taskType)) void dispatch(CreateTask({ taskType }))
}

export const feedListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetFeed({ groupId })))

  // The checklist stands above the posts, and comes with them.
  listen({ predicate: hasSignedIn, effect: (_, { dispatch }) => void dispatch(GetTasks()) })

  listen({ actionCreator: CreateWorkout.fulfilled, effect: (_, store) => tickOff('logWorkout', store) })
  listen({
    actionCreator: CreateAnnouncement.fulfilled,
    effect({ payload }, store) {
      if (payload.data.type === 'video') tickOff('uploadVideo', store)
    },
  })

  // Whoever left the team may have taken their posts along.
  listen({
    actionCreator: RemoveUserFromGroup.fulfilled,
    effect({ meta: { arg } }, { dispatch, getState }) {
      const isShown = arg.groupId === getState().groups.selectedGroup
      if (arg.removeData && isShown) void dispatch(GetFeed({ groupId: arg.groupId }))
    },
  })
}

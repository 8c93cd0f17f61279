import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import { RemoveAnnouncement } from '../announcements/announcementsOperations'
import { noTeam } from '../groups/group'
import { onTeamSelected } from '../groups/onTeamSelected'
import { RemoveUserFromGroup } from '../memberships/membershipsOperations'
import { taggedAthletes, type WorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { selectWorkoutPost } from '../workouts/workoutsSelectors'
import { GetFeed } from './feedOperations'

export const feedListeners: Listeners = (listen) => {
  onTeamSelected(listen, (groupId, { dispatch }) => void dispatch(GetFeed({ groupId })))

  // A member who was removed from the team may have taken their posts along.
  listen({
    actionCreator: RemoveUserFromGroup.fulfilled,
    effect({ meta: { arg } }, { dispatch, getState }) {
      const isShown = arg.groupId === getState().groups.selectedGroup
      if (arg.removeData && isShown) void dispatch(GetFeed({ groupId: arg.groupId }))
    },
  })

  listen({
    actionCreator: CreateWorkout.fulfilled,
    effect: ({ meta }, { dispatch, getState }) => loadOthers(meta.arg.info, getState(), dispatch),
  })
  listen({
    actionCreator: UpdateWorkout.fulfilled,
    effect({ meta: { arg }, payload }, { dispatch, getState, getOriginalState }) {
      const isHidden = arg.info.removedGroups.includes(getState().groups.selectedGroup ?? noTeam)
      if (isHidden) removePost(payload.id, getOriginalState(), dispatch)
      else loadOthers(arg.info, getState(), dispatch)
    },
  })
  listen({
    actionCreator: DeleteWorkout.fulfilled,
    effect({ payload: ids }, { dispatch, getOriginalState }) {
      const before = getOriginalState()
      for (const id of ids) removePost(id, before, dispatch)
    },
  })
}

/** Loads the posts of others who trained along, and that of a workout which the team is shown only now. */
function loadOthers(info: WorkoutInfo, { groups }: AppState, dispatch: AppDispatch) {
  const groupId = groups.selectedGroup
  if (groupId === undefined || !info.groups.includes(groupId)) return
  if (taggedAthletes(info).length > 1 || info.addedGroups.includes(groupId))
    void dispatch(GetFeed({ groupId }))
}

/** A workout that the team isn't shown any more takes its post along. */
function removePost(workoutId: number, before: AppState, dispatch: AppDispatch) {
  const post = selectWorkoutPost(before, workoutId)
  if (post) dispatch(RemoveAnnouncement(post.id))
}

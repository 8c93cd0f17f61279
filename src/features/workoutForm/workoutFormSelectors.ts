import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectCurrentUser } from '../auth/authSelectors'
import { type Group, noTeam } from '../groups/group'
import { selectUserGroups } from '../groups/groupsSelectors'
import { isSupporter } from '../users/user'
import type { Workout, WorkoutSpec } from '../workouts/workout'
import { athleteOf, type WorkoutInfo } from '../workouts/workoutInfo'
import { formComponents, type WorkoutFormComponent } from './formComponents'

/** The teams that the user may show a workout to. */
export const selectOfferedGroups: (state: AppState) => readonly Group[] = createSelector(
  selectUserGroups,
  selectCurrentUser,
  (groups, user) => groups.filter(({ id }) => user && !isSupporter(user, id)),
)

/** The teams that somebody shares with the user; who shares none is still tagged in the selected one. */
export function selectCommonTeams(state: AppState, uid: number): readonly number[] {
  const { auth, groups, users } = state
  const memberships = users[uid]?.groups ?? []
  const common = groups.activeUserGroups.filter(
    (id) => uid === auth.userId || memberships.some(({ groupId }) => groupId === id),
  )
  return common.length > 0 ? common : [groups.selectedGroup ?? noTeam]
}

/** The coach's plan that the workout is linked to, if it is loaded. */
export const selectLinkedSpec = (
  { calendar }: AppState,
  { workoutSpecId }: Pick<WorkoutInfo, 'workoutSpecId'>,
): WorkoutSpec | undefined => calendar.workoutSpecs[workoutSpecId ?? -1]

/** The plan, or else the imported workout, that stands in place of the fields that can't be changed. */
export const selectAssignment = (state: AppState, info: WorkoutInfo): WorkoutSpec | Workout | undefined =>
  selectLinkedSpec(state, info) ?? (info.integrationType && info.before)

export const selectFormComponents: (state: AppState, info: WorkoutInfo) => readonly WorkoutFormComponent[] =
  createSelector(
    (_: AppState, info: WorkoutInfo) => info,
    selectLinkedSpec,
    (state: AppState) => selectOfferedGroups(state).length > 1,
    ({ auth: { userId = 0 } }: AppState, info: WorkoutInfo) =>
      (info.before?.uid ?? athleteOf(info, userId)) === userId,
    (info, spec, hasSeveralTeams, isOwn) => formComponents(info, spec, { hasSeveralTeams, isOwn }),
  )

import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { selectEventMembers, selectPlannedWorkout } from '../calendar/calendarSelectors'
import type { User } from '../users/user'
import { isAsPlanned, type Workout, type WorkoutSpec } from '../workouts/workout'
import { selectCalendarResults } from '../workouts/workoutsSelectors'

/** What is planned for an event, and how far the team has got with it. */
export interface EventWorkout {
  readonly workoutSpec?: WorkoutSpec
  /** The signed-in user's own. */
  readonly currentUserWorkout?: Workout
  readonly firstCompletedBy?: User
  /** How many people logged it, as it is planned now. */
  readonly completedCount: number
  /** How many belong to the team; 0 until that is known. */
  readonly totalCount: number
}

export const selectEventWorkout: (state: AppState, calendarId: number) => EventWorkout = createSelector(
  selectPlannedWorkout,
  selectCalendarResults,
  selectEventMembers,
  ({ users }: AppState) => users,
  ({ auth }: AppState) => auth.userId,
  (_: AppState, calendarId: number) => calendarId,
  (workoutSpec, results, members, users, userId, calendarId) => {
    const logged = (results ?? []).filter(
      (workout) => workout.calendarId === calendarId && isAsPlanned(workout, workoutSpec),
    )
    return {
      workoutSpec,
      currentUserWorkout: logged.find(({ uid }) => uid === userId),
      firstCompletedBy: users[logged[0]?.uid ?? 0],
      completedCount: new Set(logged.map(({ uid }) => uid)).size,
      totalCount: members.length,
    }
  },
)

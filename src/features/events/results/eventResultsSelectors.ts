import { createSelector } from '@reduxjs/toolkit'
import { dateIn } from '../../../lib/dateIn'
import { type CalendarDate, endOfDay, fromCalendarDate, toCalendarDate } from '../../../lib/dates'
import type { AppState } from '../../../store/state'
import { type CalendarEntry, takesWholeDays } from '../../calendar/calendarEntry'
import {
  selectAvailabilities,
  selectCalendarEntry,
  selectPlannedWorkout,
} from '../../calendar/calendarSelectors'
import { selectMembersByGroup } from '../../groups/groupsSelectors'
import { selectWellness } from '../../journal/journalsSelectors'
import type { TimeSeriesRange } from '../../timeSeries/timeSeries'
import { isAsPlanned, type Workout } from '../../workouts/workout'
import { selectCalendarComparisons, selectCalendarResults } from '../../workouts/workoutsSelectors'
import {
  bestWorkouts,
  type EventWorkoutResultsEntry,
  type EventWorkoutResultsTab,
  lastAttemptBefore,
  sortWorkoutResultsEntries,
} from './eventWorkoutResults'

type EventWorkoutResults = Readonly<Record<EventWorkoutResultsTab, readonly EventWorkoutResultsEntry[]>>

/** The day on which it began, by the clocks where it was; one of whole days is on the same dates everywhere. */
const dayOf = (entry: CalendarEntry): CalendarDate =>
  takesWholeDays(entry) ? toCalendarDate(entry.start) : dateIn(entry.timezone, entry.start)

/** From the first to the last of the days on which the results show how somebody felt. */
export const selectShownDays: (state: AppState, calendarId: number) => TimeSeriesRange | undefined =
  createSelector(selectCalendarEntry, selectCalendarResults, (entry, workouts) => {
    if (!entry || !workouts) return undefined
    const [first = '', ...others] = [dayOf(entry), ...workouts.map(({ date }) => date)].sort()
    return { start: fromCalendarDate(first), end: endOfDay(fromCalendarDate(others.at(-1) ?? first)) }
  })

const selectEntries: (state: AppState, calendarId: number) => EventWorkoutResults = createSelector(
  selectCalendarEntry,
  selectPlannedWorkout,
  selectCalendarResults,
  selectCalendarComparisons,
  selectMembersByGroup,
  selectAvailabilities,
  ({ users }: AppState) => users,
  selectWellness,
  (entry, plan, results = [], comparisons, teams, rsvps = [], users, wellness) => {
    const attempts = new Map<number, Workout[]>()
    for (const attempt of comparisons?.lastAttempt ?? [])
      attempts.set(attempt.uid, [...(attempts.get(attempt.uid) ?? []), attempt])
    const bests = new Set(comparisons?.personalBest.map(({ id }) => id))
    const rsvpsByUser = new Map(rsvps.map((rsvp) => [rsvp.uid, rsvp]))
    const logged = results.flatMap((workout): readonly LoggedEntry[] => {
      const user = users[workout.uid]
      return user ? [{ user, workout, ...wellness(user.id, workout.date) }] : []
    })
    const forEvent = logged.filter(({ workout }) => workout.calendarId === entry?.id)
    const isAssigned = ({ workout }: LoggedEntry) => isAsPlanned(workout, plan)
    const active = new Set(logged.map(({ user }) => user.id))
    return {
      assigned: forEvent.filter(isAssigned).map((row) => ({
        ...row,
        lastAttempt: lastAttemptBefore(row.workout, attempts.get(row.user.id) ?? []),
        isPersonalBest: bests.has(row.workout.id),
      })),
      // Also what was done for an earlier plan of the event, or before that was changed.
      modified: forEvent.filter((row) => row.workout.workoutSpecId === undefined || !isAssigned(row)),
      noWorkout: (teams[entry?.groupId ?? 0] ?? [])
        .filter(({ id }) => !active.has(id))
        .map((user) => ({
          user,
          rsvp: rsvpsByUser.get(user.id),
          ...(entry && wellness(user.id, dayOf(entry))),
        })),
    }
  },
)

type LoggedEntry = EventWorkoutResultsEntry & Required<Pick<EventWorkoutResultsEntry, 'workout'>>

/** The rows of each tab, in the chosen order. */
export const selectEventWorkoutResults: (state: AppState, calendarId: number) => EventWorkoutResults =
  createSelector(
    selectEntries,
    ({ eventResults }: AppState) => eventResults,
    ({ assigned, modified, noWorkout }, orders) => ({
      assigned: sortWorkoutResultsEntries(assigned, orders.assigned),
      modified: sortWorkoutResultsEntries(modified, orders.modified),
      noWorkout: sortWorkoutResultsEntries(noWorkout, orders.noWorkout),
    }),
  )

/** Each athlete's best of the workout that was planned, the fastest first; none where nothing was planned. */
export const selectBestWorkouts = createSelector(selectCalendarEntry, selectEntries, (entry, { assigned }) =>
  entry?.workoutSpecId === undefined ? [] : bestWorkouts(assigned),
)

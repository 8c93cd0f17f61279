import { createSelector } from '@reduxjs/toolkit'
import { type CalendarDate, toCalendarDate, tomorrow } from '../../lib/dates'
import type { AppState } from '../../store/state'
import { isAuthorized } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import { displayName, isBot } from '../users/user'
import { selectGroupUsersWithoutBots } from '../users/usersSelectors'
import type { WorkoutSpec } from '../workouts/workout'
import {
  type Availability,
  type AvailabilityType,
  isPlaceholder,
  placeholderAvailability,
} from './availability'
import type { CalendarEntry } from './calendarEntry'
import type { Schedule, ScheduleEnd } from './calendarSlice'
import { convertEventsToEntries, type EventsEntry } from './eventWeeks'

export const selectCalendarEntry = ({ calendar }: AppState, calendarId: number): CalendarEntry | undefined =>
  calendar.calendarEntries[calendarId]

/** The event that a workout was logged or planned for. */
export const selectLinkedEntry = (
  { calendar }: AppState,
  calendarId: number | undefined,
  workoutSpecId: number | undefined,
): CalendarEntry | undefined =>
  calendar.calendarEntries[calendarId ?? -1] ??
  (workoutSpecId === undefined
    ? undefined
    : Object.values(calendar.calendarEntries).find((entry) => entry.workoutSpecId === workoutSpecId))

/** The workout that is planned for an event, if it is loaded. */
export const selectPlannedWorkout = ({ calendar }: AppState, calendarId: number): WorkoutSpec | undefined =>
  calendar.workoutSpecs[calendar.calendarEntries[calendarId]?.workoutSpecId ?? 0]

/** Whether the signed-in user may change an event, and everybody's answers to it. */
export const isAuthorizedToEdit = (state: AppState, { uid }: CalendarEntry): boolean =>
  state.groups.selectedGroup !== undefined && (isAuthorized(selectRole(state)) || uid === state.auth.userId)

/** The list of the selected team's calendar. */
export const selectSchedule = ({ calendar, groups }: AppState): Schedule | undefined =>
  calendar.schedules[groups.selectedGroup ?? 0]

const nothing: readonly number[] = []

/** All events in the list of the selected team. */
const selectListedEvents: (state: AppState) => readonly CalendarEntry[] = createSelector(
  ({ calendar }: AppState) => calendar.calendarEntries,
  (state: AppState) => selectSchedule(state)?.ids ?? nothing,
  (entries, ids) => ids.flatMap((id) => entries[id] ?? []),
)

export const hasMore = ({ nextPageToken }: ScheduleEnd): boolean => nextPageToken !== ''

/** The selected team's calendar, as far as every event of a day is known. */
export const selectWeeks: (state: AppState) => readonly EventsEntry[] = createSelector(
  selectListedEvents,
  (state: AppState) => selectSchedule(state)?.previous,
  (state: AppState) => selectSchedule(state)?.forward,
  (events, previous, forward) =>
    convertEventsToEntries(
      events,
      previous && hasMore(previous) ? firstWholeDay(previous) : undefined,
      forward && hasMore(forward) ? forward.reach : undefined,
    ),
)

/** More events may come of the day that the last page has ended in. */
const firstWholeDay = ({ nextPageToken, reach }: ScheduleEnd) =>
  nextPageToken === undefined ? reach : tomorrow(reach)

/** How many events begin on each day. */
export const selectEventsByDay: (state: AppState) => Readonly<Record<CalendarDate, number>> = createSelector(
  selectListedEvents,
  (events) => {
    const counts: Record<CalendarDate, number> = {}
    for (const { start } of events) {
      const day = toCalendarDate(start)
      counts[day] = (counts[day] ?? 0) + 1
    }
    return counts
  },
)

/**
 * Everybody's answers to an event, by name: those given, bots' aside, and a placeholder for each member of the selected
 * team who hasn't answered. Nothing until the answers were loaded.
 */
export const selectAvailabilities: (
  state: AppState,
  calendarId: number,
) => readonly Availability[] | undefined = createSelector(
  ({ availabilities }: AppState, calendarId: number) => availabilities.availabilitiesByCalendar[calendarId],
  ({ availabilities }: AppState) => availabilities.availabilities,
  selectGroupUsersWithoutBots,
  ({ users }: AppState) => users,
  ({ groups }: AppState) => groups.selectedGroup,
  (_: AppState, calendarId: number) => calendarId,
  (ids, availabilities, members, users, groupId, calendarId) => {
    if (!ids) return undefined
    const given = ids
      .flatMap((id) => availabilities[id] ?? [])
      .filter(({ uid }) => users[uid] && !isBot(users[uid], groupId))
    const answered = new Set(given.map(({ uid }) => uid))
    const name = ({ uid }: Availability) => displayName(users[uid] ?? { firstName: '', lastName: '' })
    return members
      .filter(({ id }) => !answered.has(id))
      .map(({ id }) => placeholderAvailability(calendarId, id))
      .concat(given)
      .sort((one, other) => name(one).localeCompare(name(other)))
  },
)

/** The signed-in user's answer to an event, or its placeholder. */
export const selectOwnAvailability: (state: AppState, calendarId: number) => Availability = createSelector(
  selectCalendarEntry,
  selectAvailabilities,
  ({ auth }: AppState) => auth.userId ?? 0,
  (_: AppState, calendarId: number) => calendarId,
  (entry, answers, userId, calendarId) => {
    const own = answers?.find(({ uid }) => uid === userId) ?? placeholderAvailability(calendarId, userId)
    // Whoever calls people together comes, until they say otherwise.
    return isPlaceholder(own) && entry?.uid === userId ? { ...own, type: 'available' } : own
  },
)

/** What an event's tile in the calendar shows of the answers and workouts. */
export interface EventTile {
  readonly currentUserAvailability: Availability
  readonly going: number
  readonly notGoing: number
  readonly currentUserCompletedWorkout: boolean
}

export const selectEventTile: (state: AppState, calendarId: number) => EventTile = createSelector(
  selectCalendarEntry,
  selectOwnAvailability,
  selectAvailabilities,
  selectGroupUsersWithoutBots,
  ({ calendar }: AppState, calendarId: number) => calendar.associatedWorkouts[calendarId] ?? nothing,
  ({ workouts }: AppState) => workouts.workouts,
  (entry, currentUserAvailability, answers = [], members, workoutIds, workouts) => {
    const memberIds = new Set(members.map(({ id }) => id))
    const count = (wanted: AvailabilityType) =>
      answers.filter(({ uid, type }) => type === wanted && memberIds.has(uid)).length
    return {
      currentUserAvailability,
      going: count('available'),
      notGoing: count('unavailable'),
      currentUserCompletedWorkout:
        entry?.workoutSpecId !== undefined &&
        workoutIds.some(
          (id) =>
            workouts[id]?.uid === currentUserAvailability.uid &&
            workouts[id].workoutSpecId === entry.workoutSpecId,
        ),
    }
  },
)

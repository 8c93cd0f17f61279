import { createSelector } from '@reduxjs/toolkit'
import { type CalendarDate, toCalendarDate } from '../../lib/dates'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import { selectMembersByGroup } from '../groups/groupsSelectors'
import { isAuthorized } from '../memberships/membership'
import { selectRoleIn } from '../memberships/membershipsSelectors'
import { isBot, type User } from '../users/user'
import { isAsPlanned, type WorkoutSpec } from '../workouts/workout'
import { type Availability, type AvailabilityType, placeholderAvailability } from './availability'
import type { CalendarEntry } from './calendarEntry'
import { convertEventsToEntries, type EventsEntry } from './eventWeeks'
import { type Schedule, shownDays } from './schedule'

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

/** Whether the signed-in user may change an event, and everybody's RSVPs to it: that is up to its own team. */
export const isAuthorizedToEdit = (state: AppState, { uid, groupId }: CalendarEntry): boolean =>
  isAuthorized(selectRoleIn(state, groupId)) || uid === state.auth.userId

/** The list of the selected team's calendar. */
export const selectSchedule = ({ calendar, groups }: AppState): Schedule | undefined =>
  calendar.schedules[groups.selectedGroup ?? noTeam]

const nothing: readonly number[] = []

/** All events in the list of the selected team. */
const selectListedEvents: (state: AppState) => readonly CalendarEntry[] = createSelector(
  ({ calendar }: AppState) => calendar.calendarEntries,
  (state: AppState) => selectSchedule(state)?.ids ?? nothing,
  (entries, ids) => ids.flatMap((id) => entries[id] ?? []),
)

/** The selected team's calendar, as far as every event of a day is known. */
export const selectWeeks: (state: AppState) => readonly EventsEntry[] = createSelector(
  selectListedEvents,
  (state: AppState) => selectSchedule(state)?.ends,
  (events, ends) => convertEventsToEntries(events, ends && shownDays(ends)),
)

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

const nobody: readonly User[] = []

const selectIdsByTeam: (state: AppState) => ReadonlyMap<number, ReadonlySet<number>> = createSelector(
  ({ groups }: AppState) => groups.groupUsers,
  (teams) => new Map(Object.entries(teams).map(([groupId, ids]) => [Number(groupId), new Set(ids)])),
)

/** Who belongs to an event's team; nothing until that is loaded. */
const selectMemberIds = (state: AppState, calendarId: number) =>
  selectIdsByTeam(state).get(selectCalendarEntry(state, calendarId)?.groupId ?? 0)

/** The members of an event's team by name, without its bots. */
export const selectEventMembers = (state: AppState, calendarId: number): readonly User[] =>
  selectMembersByGroup(state)[selectCalendarEntry(state, calendarId)?.groupId ?? 0] ?? nobody

/** The RSVPs given to an event, by user; nothing until they were loaded. */
const selectRsvps: (state: AppState, calendarId: number) => ReadonlyMap<number, Availability> | undefined =
  createSelector(
    ({ availabilities }: AppState, calendarId: number) => availabilities.availabilitiesByCalendar[calendarId],
    ({ availabilities }: AppState) => availabilities.availabilities,
    (ids, availabilities) =>
      ids && new Map(ids.flatMap((id) => availabilities[id] ?? []).map((rsvp) => [rsvp.uid, rsvp])),
  )

/** Who has given an RSVP to an event, also people who have left its team since. */
export const selectPeopleWithRsvp: (state: AppState, calendarId: number) => readonly number[] =
  createSelector(selectRsvps, (rsvps) => [...(rsvps?.keys() ?? [])])

/** Somebody's RSVP to an event; nothing before they have given one. */
export const selectRsvp = (state: AppState, calendarId: number, userId: number): Availability | undefined =>
  selectRsvps(state, calendarId)?.get(userId)

/** The signed-in user's RSVPs, by event. */
const selectOwnRsvps: (state: AppState) => ReadonlyMap<number, Availability> = createSelector(
  ({ availabilities }: AppState) => availabilities.availabilities,
  ({ auth }: AppState) => auth.userId,
  (availabilities, userId) =>
    new Map(
      Object.values(availabilities).flatMap((each) => (each.uid === userId ? [[each.calendarId, each]] : [])),
    ),
)

/** The signed-in user's RSVP to an event, or its placeholder. */
export const selectOwnAvailability: (state: AppState, calendarId: number) => Availability = createSelector(
  (state: AppState, calendarId: number) => selectOwnRsvps(state).get(calendarId),
  ({ auth }: AppState) => auth.userId ?? 0,
  (_: AppState, calendarId: number) => calendarId,
  (rsvp, userId, calendarId) => rsvp ?? placeholderAvailability(calendarId, userId),
)

/**
 * Everybody's RSVPs to an event: those given, bots' aside, and a placeholder for each member of its team who has given
 * none. Nothing until they were loaded.
 */
export const selectAvailabilities: (
  state: AppState,
  calendarId: number,
) => readonly Availability[] | undefined = createSelector(
  selectRsvps,
  selectEventMembers,
  ({ users }: AppState) => users,
  selectCalendarEntry,
  (_: AppState, calendarId: number) => calendarId,
  (rsvps, members, users, entry, calendarId) => {
    if (!rsvps) return undefined
    const given = [...rsvps.values()].filter(({ uid }) => users[uid] && !isBot(users[uid], entry?.groupId))
    const missing = members.filter(({ id }) => !rsvps.has(id))
    return [...given, ...missing.map(({ id }) => placeholderAvailability(calendarId, id))]
  },
)

/** The plans that the signed-in user has done. */
const selectDonePlans: (state: AppState) => ReadonlySet<number | undefined> = createSelector(
  ({ workouts }: AppState) => workouts.workouts,
  ({ calendar }: AppState) => calendar.workoutSpecs,
  ({ auth }: AppState) => auth.userId,
  (workouts, plans, userId) => {
    const own = Object.values(workouts).filter(({ uid }) => uid === userId)
    const done = own.filter((workout) => isAsPlanned(workout, plans[workout.workoutSpecId ?? 0]))
    return new Set(done.map(({ workoutSpecId }) => workoutSpecId))
  },
)

/** What an event's tile in the calendar shows of the RSVPs and workouts. */
export interface EventTile {
  readonly currentUserAvailability: Availability
  /** How many come, and how many don't; nothing until everybody's RSVPs were loaded. */
  readonly counts?: { readonly going: number; readonly notGoing: number }
  readonly currentUserCompletedWorkout: boolean
}

/** Made for each event in sight, in teams of any size: it neither sorts nor names anybody. */
export const selectEventTile: (state: AppState, calendarId: number) => EventTile = createSelector(
  selectOwnAvailability,
  selectRsvps,
  selectMemberIds,
  (state: AppState, calendarId: number) =>
    selectDonePlans(state).has(selectCalendarEntry(state, calendarId)?.workoutSpecId ?? -1),
  (currentUserAvailability, rsvps, members, currentUserCompletedWorkout) => {
    if (!rsvps) return { currentUserAvailability, currentUserCompletedWorkout }
    const counts: Partial<Record<AvailabilityType, number>> = {}
    for (const { uid, type } of rsvps.values())
      if (!members || members.has(uid)) counts[type] = (counts[type] ?? 0) + 1
    const { available: going = 0, unavailable: notGoing = 0 } = counts
    return { currentUserAvailability, counts: { going, notGoing }, currentUserCompletedWorkout }
  },
)

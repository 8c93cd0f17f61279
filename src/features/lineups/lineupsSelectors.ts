import { createSelector } from '@reduxjs/toolkit'
import { formatDate } from '../../lib/dateTexts'
import type { AppState } from '../../store/state'
import { type Availability, compareAvailabilities, placeholderAvailability } from '../calendar/availability'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { selectGroupId } from '../groups/groupsSelectors'
import { displayName, isAthlete, isBot, type User } from '../users/user'
import { selectGroupUsersWithoutBots, selectUsersWithoutBots } from '../users/usersSelectors'
import type { Lineup } from './lineup'
import { applyChange } from './lineupChange'

/** The selected team's line-ups as they stand on its board, with what isn't saved yet; nothing until they were listed. */
export const selectLineups: (state: AppState) => readonly Lineup[] | undefined = createSelector(
  selectGroupId,
  ({ lineups }: AppState) => lineups.lineups,
  ({ lineups }: AppState) => lineups.groupLineups,
  ({ lineups }: AppState) => lineups.changes,
  (groupId, lineups, groupLineups, changes) => boardOf({ lineups, groupLineups, changes }, groupId),
)

const boardOf = (
  { lineups, groupLineups, changes }: Pick<AppState['lineups'], 'lineups' | 'groupLineups' | 'changes'>,
  groupId: number,
): readonly Lineup[] | undefined =>
  changes
    .filter(({ change }) => change.groupId === groupId)
    .reduce<readonly Lineup[] | undefined>(
      (board, { change }) => board && applyChange(board, change),
      groupLineups[groupId]?.flatMap((id) => lineups[id] ?? []),
    )

/** A team's board as it stood before its newest change: what somebody saw who made that. */
export const selectBoardBefore = ({ lineups }: AppState, groupId: number): readonly Lineup[] =>
  boardOf({ ...lineups, changes: lineups.changes.slice(0, -1) }, groupId) ?? []

/** "Last updated: 6:05 AM by Maren Holt"; nothing without line-ups. */
export function selectLastUpdated(state: AppState, at: number): string | undefined {
  const lineups = selectLineups(state) ?? []
  const time = Math.max(...lineups.map(({ updatedAt }) => updatedAt))
  const last = lineups.find(({ updatedAt }) => updatedAt === time)
  if (!last) return undefined
  const editor = state.users[last.lastEditorUid]
  return `Last updated: ${formatDate(time, at, { timeForToday: true })} by ${editor ? displayName(editor) : 'Unknown'}`
}

/** The selected team's next events; nothing until they were listed. */
export const selectComingEvents: (state: AppState) => readonly CalendarEntry[] | undefined = createSelector(
  selectGroupId,
  ({ lineups }: AppState) => lineups.comingEvents,
  ({ calendar }: AppState) => calendar.calendarEntries,
  (groupId, comingEvents, entries) => comingEvents[groupId]?.flatMap((id) => entries[id] ?? []),
)

/** The event whose RSVPs the board shows. */
export function selectLineupEvent(state: AppState): CalendarEntry | undefined {
  const event = state.calendar.calendarEntries[state.lineups.selectedEvent ?? 0]
  return event?.groupId === selectGroupId(state) ? event : undefined
}

/** The RSVPs given to that event, by user. */
const selectRsvps: (state: AppState) => Readonly<Record<number, Availability>> = createSelector(
  (state: AppState) => selectLineupEvent(state)?.id ?? 0,
  ({ availabilities }: AppState) => availabilities.availabilitiesByCalendar,
  ({ availabilities }: AppState) => availabilities.availabilities,
  ({ users }: AppState) => users,
  selectGroupId,
  (eventId, byCalendar, availabilities, users, groupId) =>
    Object.fromEntries(
      (byCalendar[eventId] ?? [])
        .flatMap((id) => availabilities[id] ?? [])
        .filter(({ uid }) => users[uid] && !isBot(users[uid], groupId))
        .map((rsvp) => [rsvp.uid, rsvp]),
    ),
)

/** The members' RSVPs on the board: who has given none may come. Nothing while they aren't shown. */
export const selectLineupAvailabilities: (state: AppState) => Readonly<Record<number, Availability>> =
  createSelector(
    (state: AppState) => (state.lineups.showAvailability ? selectLineupEvent(state)?.id : undefined),
    selectGroupUsersWithoutBots,
    selectRsvps,
    (eventId, members, rsvps) =>
      eventId === undefined
        ? {}
        : {
            ...Object.fromEntries(members.map(({ id }) => [id, placeholderAvailability(eventId, id)])),
            ...rsvps,
          },
  )

/** The selected team's athletes who sit in no line-up; those who come first, while RSVPs are shown. */
export const selectUnassignedAthletes: (state: AppState) => readonly User[] = createSelector(
  selectUsersWithoutBots,
  selectGroupId,
  selectLineups,
  ({ lineups }: AppState) => lineups.showAvailability,
  selectRsvps,
  (users, groupId, lineups = [], showAvailability, rsvps) => {
    const seated = new Set(lineups.flatMap(({ uids }) => uids))
    const athletes = users.filter((user) => isAthlete(user, groupId) && !seated.has(user.id))
    if (!showAvailability) return athletes
    return athletes.toSorted((one, other) => {
      const [first, second] = [rsvps[one.id], rsvps[other.id]]
      return first && second ? compareAvailabilities(first, second) : Number(!first) - Number(!second)
    })
  },
)

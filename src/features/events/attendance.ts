import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { type Availability, type AvailabilityType, compareAvailabilities } from '../calendar/availability'
import { selectAvailabilities, selectEventMembers } from '../calendar/calendarSelectors'
import { compareUsers, type User } from '../users/user'

/** The columns of the table, with their titles. */
export const attendanceColumns = { athlete: 'Athlete', rsvp: 'RSVP', note: 'Note' } as const

export type AttendanceTableColumn = keyof typeof attendanceColumns

export interface AttendanceOrder {
  readonly column: AttendanceTableColumn
  readonly isAscending: boolean
}

/** A member of the team with their RSVP, or its placeholder. */
export interface AttendanceEntry {
  readonly user: User
  readonly availability: Availability
}

const note = ({ availability }: AttendanceEntry) => availability.reasonUnavailable?.toLowerCase() ?? ''

const comparisons: Record<AttendanceTableColumn, (one: AttendanceEntry, other: AttendanceEntry) => number> = {
  athlete: (one, other) => compareUsers(one.user, other.user),
  rsvp: (one, other) => compareAvailabilities(one.availability, other.availability),
  note: (one, other) => note(one).localeCompare(note(other)),
}

/** Sorts by a column. Entries that are alike in it stand by name, in either direction. */
export const sortAttendanceEntries = (
  entries: readonly AttendanceEntry[],
  { column, isAscending }: AttendanceOrder,
): readonly AttendanceEntry[] =>
  entries.toSorted(
    (one, other) =>
      comparisons[column](one, other) * (isAscending ? 1 : -1) || compareUsers(one.user, other.user),
  )

/** Every member of the event's team; nothing until the RSVPs to the event were loaded. */
export const selectAttendance: (
  state: AppState,
  calendarId: number,
) => readonly AttendanceEntry[] | undefined = createSelector(
  selectAvailabilities,
  selectEventMembers,
  (rsvps, members) => {
    if (!rsvps) return undefined
    const rsvpsByUser = new Map(rsvps.map((rsvp) => [rsvp.uid, rsvp]))
    return members.flatMap((user) => {
      const availability = rsvpsByUser.get(user.id)
      return availability ? { user, availability } : []
    })
  },
)

/** How many come, how many don't, and how many haven't said. */
export function countRsvps(
  rsvps: readonly Pick<Availability, 'type'>[],
): Readonly<Partial<Record<AvailabilityType, number>>> {
  const counts: Partial<Record<AvailabilityType, number>> = {}
  for (const { type } of rsvps) counts[type] = (counts[type] ?? 0) + 1
  return counts
}

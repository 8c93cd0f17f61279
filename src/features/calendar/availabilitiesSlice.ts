import { createReducer, type Draft, isAnyOf, original } from '@reduxjs/toolkit'
import {
  CreateAvailability,
  ListAvailability,
  ListMemberRsvps,
  UpdateAvailability,
} from './availabilitiesOperations'
import type { Availability } from './availability'
import { CreateEvent } from './calendarOperations'
import {
  ListCalendarEvents,
  ListComingEvents,
  ListMoreCalendarEvents,
  RefreshCalendarEvents,
} from './scheduleOperations'

export interface AvailabilitiesState {
  /** Every RSVP loaded; the user's own come with the events. */
  readonly availabilities: Readonly<Record<number, Availability>>
  /** The RSVPs to each event, in the gateway's order; nothing until they were loaded. */
  readonly availabilitiesByCalendar: Readonly<Record<number, readonly number[]>>
}

const empty: AvailabilitiesState = { availabilities: {}, availabilitiesByCalendar: {} }

function add(state: Draft<AvailabilitiesState>, given: readonly Availability[]) {
  for (const availability of given) {
    const { id, calendarId } = availability
    state.availabilities[id] = availability
    const ids = state.availabilitiesByCalendar[calendarId]
    if (ids && !ids.includes(id)) ids.push(id)
  }
}

/** Takes all RSVPs to some events. A draft would be slow with the thousands of a large team. */
function replace(
  state: Draft<AvailabilitiesState>,
  calendarIds: readonly number[],
  given: readonly Availability[],
) {
  const byCalendar = new Map(calendarIds.map((calendarId): [number, number[]] => [calendarId, []]))
  for (const { id, calendarId } of given) byCalendar.get(calendarId)?.push(id)
  state.availabilities = {
    ...original(state.availabilities),
    ...Object.fromEntries(given.map((each) => [each.id, each])),
  }
  Object.assign(state.availabilitiesByCalendar, Object.fromEntries(byCalendar))
}

export const availabilitiesReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListAvailability.fulfilled, (state, { payload, meta }) =>
      replace(state, [meta.arg.calendarId], payload),
    )
    .addCase(ListMemberRsvps.fulfilled, (state, { payload, meta }) =>
      replace(state, [meta.arg.calendarId], payload),
    )
    .addCase(CreateEvent.fulfilled, (state, { payload: { entries, availabilities } }) => {
      const ids = entries.map(({ id }) => id)
      // An event's author always comes: where there is no RSVP at all, loading them has failed.
      if (availabilities.length > 0) replace(state, ids, availabilities)
    })
    .addMatcher(isAnyOf(CreateAvailability.fulfilled, UpdateAvailability.fulfilled), (state, { payload }) =>
      add(state, payload),
    )
    .addMatcher(
      isAnyOf(
        ListCalendarEvents.fulfilled,
        RefreshCalendarEvents.fulfilled,
        ListMoreCalendarEvents.fulfilled,
        ListComingEvents.fulfilled,
      ),
      (state, { payload }) => add(state, payload.availabilities),
    ),
)

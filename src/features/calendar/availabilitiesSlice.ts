import { createReducer, type Draft, isAnyOf, original } from '@reduxjs/toolkit'
import { CreateAvailability, ListAvailability, UpdateAvailability } from './availabilitiesOperations'
import type { Availability } from './availability'
import { CreateEvent } from './calendarOperations'
import {
  ListCalendarEvents,
  ListComingEvents,
  ListMoreCalendarEvents,
  RefreshCalendarEvents,
} from './scheduleOperations'

export interface AvailabilitiesState {
  /** Every answer loaded. */
  readonly availabilities: Readonly<Record<number, Availability>>
  /** The answers to each event, in the gateway's order; nothing until they were loaded. */
  readonly availabilitiesByCalendar: Readonly<Record<number, readonly number[]>>
}

const empty: AvailabilitiesState = { availabilities: {}, availabilitiesByCalendar: {} }

function add(state: Draft<AvailabilitiesState>, given: readonly Availability[]) {
  for (const availability of given) {
    const { id, calendarId } = availability
    state.availabilities[id] = availability
    const ids = state.availabilitiesByCalendar[calendarId] ?? []
    if (!ids.includes(id)) state.availabilitiesByCalendar[calendarId] = [...ids, id]
  }
}

export const availabilitiesReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListAvailability.fulfilled, (state, { payload, meta }) => {
      state.availabilitiesByCalendar[meta.arg.calendarId] = payload.map(({ id }) => id)
      for (const availability of payload) state.availabilities[availability.id] = availability
    })
    .addCase(CreateEvent.fulfilled, (state, { payload }) => add(state, payload.availabilities))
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
      (state, { payload: { answered, availabilities } }) => {
        const byCalendar = new Map(answered.map((calendarId): [number, number[]] => [calendarId, []]))
        for (const { id, calendarId } of availabilities) byCalendar.get(calendarId)?.push(id)
        // A draft would be slow with the thousands of a large team.
        state.availabilities = {
          ...original(state.availabilities),
          ...Object.fromEntries(availabilities.map((each) => [each.id, each])),
        }
        Object.assign(state.availabilitiesByCalendar, Object.fromEntries(byCalendar))
      },
    ),
)

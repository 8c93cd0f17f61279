import { createAction, createReducer, type Draft, isAnyOf, original } from '@reduxjs/toolkit'
import { isGone } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { PaceManagement } from '../workouts/loadManagement'
import type { WorkoutSpec } from '../workouts/workout'
import type { CalendarEntry } from './calendarEntry'
import {
  AssignWorkout,
  CreateEvent,
  CreateSchedule,
  DeleteCalendarEntry,
  GetEvent,
  GetPaceManagement,
  ListWorkoutSpecs,
  UpdateEvent,
} from './calendarOperations'
import { reachesAsFar, type Schedule } from './schedule'
import {
  ListCalendarEvents,
  ListComingEvents,
  ListMoreCalendarEvents,
  RefreshCalendarEvents,
} from './scheduleOperations'

export interface CalendarState {
  /** The list of each team's calendar, as far as it is loaded. */
  readonly schedules: Readonly<Record<number, Schedule>>
  /** Every event loaded, of any team. */
  readonly calendarEntries: Readonly<Record<number, CalendarEntry>>
  /** The planned workouts loaded. */
  readonly workoutSpecs: Readonly<Record<number, WorkoutSpec>>
  /** The results against which each athlete's power is measured. */
  readonly paceManagements: Readonly<Record<number, PaceManagement>>
  /** Whether a schedule was made from a description since the sign-in. */
  readonly didCreateSchedule: boolean
}

/** Begins the list of a team's calendar with another day. `RefreshCalendarEvents` loads it. */
export const BeginCalendar = createAction<{ readonly groupId: number; readonly anchorDate: number }>(
  'BeginCalendar',
)

const empty: CalendarState = {
  schedules: {},
  calendarEntries: {},
  workoutSpecs: {},
  paceManagements: {},
  didCreateSchedule: false,
}

function keep(state: Draft<CalendarState>, entries: readonly CalendarEntry[], specs: readonly WorkoutSpec[]) {
  for (const entry of entries) state.calendarEntries[entry.id] = entry as Draft<CalendarEntry>
  for (const spec of specs) state.workoutSpecs[spec.id] = spec
}

function list(schedule: Draft<Schedule>, entries: readonly CalendarEntry[]) {
  schedule.ids = [...new Set([...schedule.ids, ...entries.map(({ id }) => id)])]
}

function remove(state: Draft<CalendarState>, ids: readonly number[]) {
  const gone = new Set(ids)
  for (const id of gone) delete state.calendarEntries[id]
  for (const schedule of Object.values(state.schedules))
    schedule.ids = schedule.ids.filter((id) => !gone.has(id))
}

export const calendarReducer = createReducer(empty, (builder) =>
  builder
    .addCase(BeginCalendar, (state, { payload: { groupId, anchorDate } }) => {
      state.schedules[groupId] = { anchorDate, ids: [] }
    })
    .addCase(ListCalendarEvents.pending, (state, { meta: { arg } }) => {
      state.schedules[arg.groupId] = { anchorDate: arg.anchorDate, ids: [] }
    })
    .addCase(ListMoreCalendarEvents.fulfilled, (state, { payload, meta: { arg } }) => {
      const { events, specs, anchorDate, end } = payload
      keep(state, events, specs)
      const schedule = state.schedules[arg.groupId]
      // Meanwhile the list may have begun anew elsewhere.
      if (schedule?.anchorDate !== anchorDate || !schedule.ends) return
      list(schedule, events)
      schedule.ends[arg.direction] = end
    })
    .addCase(ListComingEvents.fulfilled, (state, { payload: { events, specs } }) =>
      keep(state, events, specs),
    )
    .addCase(GetEvent.fulfilled, (state, { payload: { calendarEntry, workoutSpec } }) =>
      keep(state, [calendarEntry], workoutSpec ? [workoutSpec] : []),
    )
    .addCase(GetEvent.rejected, (state, { error, meta: { arg } }) => {
      if ('calendarId' in arg && isGone(toFailure(error))) remove(state, [arg.calendarId])
    })
    .addCase(ListWorkoutSpecs.fulfilled, (state, { payload }) => keep(state, [], payload))
    .addCase(GetPaceManagement.fulfilled, (state, { payload }) => {
      state.paceManagements = {
        ...original(state.paceManagements),
        ...Object.fromEntries(payload.map((each) => [each.uid, each])),
      }
    })
    .addCase(CreateSchedule.pending, (state) => {
      state.didCreateSchedule = true
    })
    .addMatcher(
      isAnyOf(ListCalendarEvents.fulfilled, RefreshCalendarEvents.fulfilled),
      (state, { payload: { events, specs, anchorDate, ends, gone }, meta: { arg } }) => {
        keep(state, events, specs)
        remove(state, gone)
        state.schedules[arg.groupId] ??= { anchorDate, ids: [] }
        const schedule = state.schedules[arg.groupId]
        if (schedule?.anchorDate !== anchorDate) return
        list(schedule, events)
        // The list may have grown further meanwhile.
        const { previous, forward } = schedule.ends ?? ends
        schedule.ends = {
          previous: reachesAsFar('previous', ends.previous, previous) ? ends.previous : previous,
          forward: reachesAsFar('forward', ends.forward, forward) ? ends.forward : forward,
        }
      },
    )
    .addMatcher(
      isAnyOf(
        CreateEvent.fulfilled,
        UpdateEvent.fulfilled,
        AssignWorkout.fulfilled,
        DeleteCalendarEntry.fulfilled,
        CreateSchedule.fulfilled,
      ),
      (state, { payload: { entries, specs, removedEntries } }) => {
        remove(state, removedEntries)
        keep(state, entries, specs)
        for (const entry of entries) {
          const schedule = state.schedules[entry.groupId]
          if (schedule) list(schedule, [entry])
        }
      },
    ),
)

import { createReducer, type Draft, isAnyOf } from '@reduxjs/toolkit'
import { isSameOrAfter, monday } from '../../lib/dates'
import type { PaceManagement } from '../workouts/loadManagement'
import type { WorkoutSpec } from '../workouts/workout'
import type { CalendarEntry } from './calendarEntry'
import {
  CreateEvent,
  CreateSchedule,
  DeleteCalendarEntry,
  GetEvent,
  GetPaceManagement,
  ListCalendarEvents,
  ListWorkoutSpecs,
  UpdateEvent,
} from './calendarOperations'

export interface CalendarState {
  /** The list of each team's calendar, as far as it is loaded. */
  readonly schedules: Readonly<Record<number, Schedule>>
  /** Every event loaded, of any team. */
  readonly calendarEntries: Readonly<Record<number, CalendarEntry>>
  /** The planned workouts loaded. */
  readonly workoutSpecs: Readonly<Record<number, WorkoutSpec>>
  /** The workouts logged for each event. */
  readonly associatedWorkouts: Readonly<Record<number, readonly number[]>>
  /** What each athlete's power is measured against. */
  readonly paceManagements: Readonly<Record<number, PaceManagement>>
  /** A schedule was made from a description since the sign-in. */
  readonly didCreateSchedule: boolean
}

/** A list of events that goes on in both directions from the week of its anchor. */
export interface Schedule {
  readonly anchorDate: number
  /** The events loaded, in no order; also new ones, which may lie beyond the ends. */
  readonly ids: readonly number[]
  readonly previous: ScheduleEnd
  readonly forward: ScheduleEnd
}

export interface ScheduleEnd {
  /** Nothing until the first page, `''` when there are no more. */
  readonly nextPageToken?: string
  /** The start of the last event loaded this way: beyond it there may be others. */
  readonly reach: number
}

const empty: CalendarState = {
  schedules: {},
  calendarEntries: {},
  workoutSpecs: {},
  associatedWorkouts: {},
  paceManagements: {},
  didCreateSchedule: false,
}

function scheduleFrom(anchorDate: number): Draft<Schedule> {
  const reach = monday(anchorDate)
  return { anchorDate, ids: [], previous: { reach }, forward: { reach } }
}

function keep(state: Draft<CalendarState>, entries: readonly CalendarEntry[], specs: readonly WorkoutSpec[]) {
  for (const entry of entries) state.calendarEntries[entry.id] = entry as Draft<CalendarEntry>
  for (const spec of specs) state.workoutSpecs[spec.id] = spec
}

function list(schedule: Draft<Schedule>, entries: readonly CalendarEntry[]) {
  schedule.ids = [...new Set([...schedule.ids, ...entries.map(({ id }) => id)])]
}

function remove(state: Draft<CalendarState>, isGone: (entry: CalendarEntry) => boolean) {
  const gone = new Set(
    Object.values(state.calendarEntries)
      .filter(isGone)
      .map(({ id }) => id),
  )
  for (const id of gone) delete state.calendarEntries[id]
  for (const schedule of Object.values(state.schedules))
    schedule.ids = schedule.ids.filter((id) => !gone.has(id))
}

export const calendarReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListCalendarEvents.pending, (state, { meta: { arg } }) => {
      if (arg.anchorDate !== undefined) state.schedules[arg.groupId] = scheduleFrom(arg.anchorDate)
    })
    .addCase(ListCalendarEvents.fulfilled, (state, { payload, meta: { arg } }) => {
      const { events, specs, associatedWorkouts, nextPageToken, anchorDate } = payload
      keep(state, events, specs)
      for (const { id } of events) {
        const logged = associatedWorkouts.filter(({ calendarId }) => calendarId === id)
        if (logged.length > 0) state.associatedWorkouts[id] = logged.map((workout) => workout.id)
      }

      state.schedules[arg.groupId] ??= scheduleFrom(anchorDate)
      const schedule = state.schedules[arg.groupId]
      // Meanwhile the list may have begun anew elsewhere.
      if (schedule?.anchorDate !== anchorDate) return
      list(schedule, events)
      const starts = events.map(({ start }) => start)
      const end = arg.direction === 'previous' ? schedule.previous : schedule.forward
      end.nextPageToken = nextPageToken
      end.reach =
        arg.direction === 'previous' ? Math.min(end.reach, ...starts) : Math.max(end.reach, ...starts)
    })
    .addCase(GetEvent.fulfilled, (state, { payload: { calendarEntry, workoutSpec } }) =>
      keep(state, [calendarEntry], workoutSpec ? [workoutSpec] : []),
    )
    .addCase(ListWorkoutSpecs.fulfilled, (state, { payload }) => keep(state, [], payload))
    .addCase(GetPaceManagement.fulfilled, (state, { payload }) => {
      for (const paceManagement of payload) state.paceManagements[paceManagement.uid] = paceManagement
    })
    .addCase(DeleteCalendarEntry.fulfilled, (state, { payload: deleted, meta: { arg } }) => {
      const { id, parentId, start } = deleted
      const isSeries = parentId !== undefined && arg.allEntries
      remove(state, (entry) =>
        isSeries ? entry.parentId === parentId && isSameOrAfter(entry.start, start) : entry.id === id,
      )
    })
    .addCase(CreateSchedule.pending, (state) => {
      state.didCreateSchedule = true
    })
    .addMatcher(
      isAnyOf(CreateEvent.fulfilled, UpdateEvent.fulfilled, CreateSchedule.fulfilled),
      (state, { payload: { entries, specs, removedEntries } }) => {
        const gone = new Set(removedEntries)
        if (gone.size > 0) remove(state, ({ id }) => gone.has(id))
        keep(state, entries, specs)
        for (const entry of entries) {
          const schedule = state.schedules[entry.groupId]
          if (schedule) list(schedule, [entry])
        }
      },
    ),
)

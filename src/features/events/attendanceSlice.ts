import { createAction, createReducer } from '@reduxjs/toolkit'
import type { AttendanceOrder } from './attendance'

/** How the user last ordered the tables of attendance: it is the same for every event. */
export type AttendanceState = AttendanceOrder

export const SetSortByAttendanceTableColumn = createAction<AttendanceOrder>('SetSortByAttendanceTableColumn')

const start: AttendanceState = { column: 'rsvp', isAscending: true }

export const attendanceReducer = createReducer(start, (builder) =>
  builder.addCase(SetSortByAttendanceTableColumn, (_, { payload }) => payload),
)

import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { Report, ReportType } from './report'
import { GetReports, SendReport } from './reportsOperations'

/** The reports of each kind, by the id of what was reported. */
export type ReportsState = {
  readonly [Kind in `${ReportType}s`]: Readonly<Record<number, Report>>
}

export const noReports: ReportsState = {
  users: {},
  workouts: {},
  comments: {},
  announcements: {},
  messages: {},
}

const put = (state: Draft<ReportsState>, report: Report) => {
  state[`${report.type}s`][report.reportedId] = report
}

export const reportsReducer = createReducer(noReports, (builder) =>
  builder
    .addCase(GetReports.fulfilled, (state, { payload }) => {
      for (const report of payload) put(state, report)
    })
    .addCase(SendReport.fulfilled, (state, { payload }) => put(state, payload)),
)

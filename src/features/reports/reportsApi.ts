import {
  Report_Type,
  type Report as ReportMessage,
  Reports,
} from '../../../protocol/gen/halvex/app/v3/reports_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import type { Report, Reportable, ReportType } from './report'

/** Notifications of reports name the kind of what was reported too. */
export const reportTypes = wireEnum<ReportType>({
  comment: Report_Type.COMMENT,
  workout: Report_Type.WORKOUT,
  user: Report_Type.USER,
  announcement: Report_Type.ANNOUNCEMENT,
  message: Report_Type.MESSAGE,
})

export function createReportsApi(gateway: Gateway) {
  const reports = gateway.client(Reports)
  return {
    report: async ({ type, reportedId, image }: Reportable, reason: string) =>
      reportFrom(await reports.createReport({ type: reportTypes.to(type), reportedId, reason, image })),

    getReports: async () => gateway.records((await reports.listReports({})).reports, reportFrom),
  }
}

const reportFrom = (message: ReportMessage): Complete<Report> => ({
  id: message.id ?? 0,
  type: reportTypes.need(message.type, 'kind of report'),
  reportedId: message.reportedId ?? 0,
  uid: message.uid ?? 0,
  reason: message.reason ?? '',
  image: message.image,
  reviewed: message.reviewed ?? false,
  remove: message.remove ?? false,
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

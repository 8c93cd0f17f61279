import { load, operation } from '../../store/operation'
import type { Reportable } from './report'

export const SendReport = operation(
  'SendReport',
  ({ reason, ...item }: Reportable & { readonly reason: string }, { services }) =>
    services.reports.report(item, reason),
)

/** Loads what was reported, so that it can be hidden. */
export const GetReports = load('GetReports', (_, { services }) => services.reports.getReports())

import type { AppState } from '../../store/state'
import { isAuthorized } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import { noReports, type ReportsState } from './reportsSlice'

/** What the user has reported, as far as that hides it. Whoever may delete it goes on seeing it. */
export const selectHidden = (state: AppState): ReportsState =>
  isAuthorized(selectRole(state)) ? noReports : state.reports

/** Whether the user has reported a post or a comment, or who wrote it: then it is out of their sight everywhere. */
export const isReported = (
  reports: ReportsState,
  kind: 'announcements' | 'comments',
  { id, uid }: { readonly id: number; readonly uid: number },
): boolean => Boolean(reports[kind][id] || reports.users[uid])

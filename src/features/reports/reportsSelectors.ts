import type { ReportsState } from './reportsSlice'

/** Whether the user has reported a post or a comment, or who wrote it: then it is out of their sight everywhere. */
export const isReported = (
  reports: ReportsState,
  kind: 'announcements' | 'comments',
  { id, uid }: { readonly id: number; readonly uid: number },
): boolean => Boolean(reports[kind][id] || reports.users[uid])

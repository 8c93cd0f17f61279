import { route } from '../../navigation'

export const JournalPopupRoute = route('JournalPopupRoute', {
  page: () => import('./JournalPopupPage'),
})
export const JournalResultsRoute = route<{ uid?: number }>('JournalResultsRoute', {
  page: () => import('./JournalResultsPage'),
})

export const journalRoutes = [JournalPopupRoute, JournalResultsRoute]

import { route } from '../../navigation'

export const JournalPopupRoute = route('JournalPopupRoute')
export const JournalResultsRoute = route<{ uid?: number }>('JournalResultsRoute')

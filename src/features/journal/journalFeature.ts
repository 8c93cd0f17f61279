import { pages } from '../../navigation'
import type { Feature } from '../../store/feature'
import * as routes from './journalRoutes'
import { createJournalsApi } from './journalsApi'
import { type JournalState, journalsReducer } from './journalsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly journal: JournalState
  }
  interface Services {
    readonly journal: ReturnType<typeof createJournalsApi>
  }
}

export const journalFeature: Feature = {
  state: { journal: journalsReducer },
  services: { journal: createJournalsApi },
  pages: pages(routes, {
    JournalPopupRoute: () => import('./JournalPopupPage'),
    JournalResultsRoute: () => import('./JournalResultsPage'),
  }),
}

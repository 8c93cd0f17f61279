import type { Feature } from '../../store/feature'
import { createReportsApi } from './reportsApi'
import { reportsListeners } from './reportsListeners'
import { type ReportsState, reportsReducer } from './reportsSlice'

declare module '../../store/state' {
  interface AppState {
    readonly reports: ReportsState
  }
  interface Services {
    readonly reports: ReturnType<typeof createReportsApi>
  }
}

export const reportsFeature: Feature = {
  state: { reports: reportsReducer },
  services: { reports: createReportsApi },
  listeners: reportsListeners,
}

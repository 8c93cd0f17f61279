import type { Feature } from '../../store/feature'
import { type SummariesState, summariesReducer } from './summariesSlice'

declare module '../../store/state' {
  interface AppState {
    readonly summaries: SummariesState
  }
}

export const summariesFeature: Feature = {
  state: { summaries: summariesReducer },
}

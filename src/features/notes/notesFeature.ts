import type { Feature } from '../../store/feature'
import { createNotesApi } from './notesApi'
import { type NotesState, notesReducer } from './notesSlice'

declare module '../../store/state' {
  interface AppState {
    readonly notes: NotesState
  }
  interface Services {
    readonly notes: ReturnType<typeof createNotesApi>
  }
}

export const notesFeature: Feature = {
  state: { notes: notesReducer },
  services: { notes: createNotesApi },
}

import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import type { Note } from './note'
import { createNotesApi } from './notesApi'
import { CreateNote, UpdateNote } from './notesOperations'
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
  senders: {
    note: {
      send: ({ id: submissionId, info: { stored, ...note } }) =>
        stored
          ? quietly(UpdateNote({ note: stored, info: note.info }))
          : quietly(CreateNote({ submissionId, ...note })),
      failed: 'Your note could not be saved',
      isToldByForm: true,
      rewrite: {
        // Its coach may have changed a stored one elsewhere, too: that differs from the form, but stays.
        change: ({ type, info: { info } }, note: Note, words) =>
          quietly(UpdateNote({ note: type === 'update' ? { ...note, ...words.info } : note, info })),
        isListed: ({ notes }, { id }: Note) => id in notes.notes,
      },
    },
  },
}

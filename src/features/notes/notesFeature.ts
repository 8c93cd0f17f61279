import type { Feature } from '../../store/feature'
import { quietly } from '../../store/operation'
import { noTeam } from '../groups/group'
import { baseOf } from '../outbox/baseOf'
import type { Note } from './note'
import { createNotesApi } from './notesApi'
import { CreateNote, DeleteNote, UpdateNote } from './notesOperations'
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
      send: ({ id: submissionId, info: { stored, ...note }, unanswered = [] }) => {
        if (!stored) return quietly(CreateNote({ submissionId, ...note }))
        const tries = unanswered.map(({ info }) => info)
        return quietly(UpdateNote({ submissionId, note: baseOf(stored, tries, note.info), info: note.info }))
      },
      change: ({ info: { info } }, note: Note) => quietly(UpdateNote({ note, info })),
      blank: ({ info }) => ({ owner: { groupId: noTeam, userId: 0 }, info }),
      begun: ({ info, stored, ...note }) => ({ ...note, stored, info: { ...info, ...stored } }),
      delete: (note: Note) => quietly(DeleteNote({ note, page: 0 })),
      isListed: ({ notes }, { id }: Note) => id in notes.notes,
    },
  },
}

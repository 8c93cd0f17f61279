import { createReducer, type Draft } from '@reduxjs/toolkit'
import { type Note, notesKey, type PaginatedNotes } from './note'
import { CreateNote, DeleteNote, ListNotes, UpdateNote } from './notesOperations'

export interface NotesState {
  /** Every note loaded, about anybody. */
  readonly notes: Readonly<Record<number, Note>>
  /** The notes about each member of a team, by `notesKey`. */
  readonly lists: Readonly<Record<string, PaginatedNotes>>
}

const empty: NotesState = { notes: {}, lists: {} }

const listOf = ({ lists }: Draft<NotesState>, { groupId, uid }: Note) =>
  lists[notesKey({ groupId, userId: uid })]

/** The ids of a list with further notes at its end, each once. */
function add(state: Draft<NotesState>, ids: readonly number[], notes: readonly Note[]): number[] {
  for (const note of notes) state.notes[note.id] = note
  return [...new Set([...ids, ...notes.map(({ id }) => id)])]
}

function remove(state: Draft<NotesState>, note: Note) {
  delete state.notes[note.id]
  const list = listOf(state, note)
  if (!list?.ids.includes(note.id)) return
  list.ids = list.ids.filter((id) => id !== note.id)
  list.totalCount--
}

export const notesReducer = createReducer(empty, (builder) =>
  builder
    .addCase(ListNotes.fulfilled, (state, { payload: { notes, ...page }, meta: { arg } }) => {
      const key = notesKey(arg)
      const before = arg.more ? (state.lists[key]?.ids ?? []) : []
      state.lists[key] = { ...page, ids: add(state, before, notes) }
    })
    .addCase(CreateNote.fulfilled, (state, { payload: note }) => {
      state.notes[note.id] = note
      const list = listOf(state, note)
      if (!list || list.ids.includes(note.id)) return
      list.ids.unshift(note.id)
      list.totalCount++
    })
    .addCase(UpdateNote.fulfilled, (state, { payload: note }) => {
      state.notes[note.id] = note
    })
    .addCase(UpdateNote.rejected, (state, { error, meta }) => {
      // Somebody else has deleted it.
      if (error.code === 'notFound') remove(state, meta.arg.note)
    })
    .addCase(DeleteNote.fulfilled, (state, { payload: page, meta }) => {
      const { note } = meta.arg
      remove(state, note)
      const list = listOf(state, note)
      if (!list || !page) return
      list.ids = add(state, list.ids, page.notes)
      list.totalCount = page.totalCount
    }),
)

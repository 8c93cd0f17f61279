import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { compareNotes, type Note, type NotesOwner, notesKey, type PaginatedNotes } from './note'

/** How much is known of the notes about somebody; nothing until they were listed. */
export const selectNotesList = ({ notes }: AppState, owner: NotesOwner): PaginatedNotes | undefined =>
  notes.lists[notesKey(owner)]

/** The loaded notes about somebody, the newest first. */
export const selectNotes: (state: AppState, owner: NotesOwner) => readonly Note[] = createSelector(
  ({ notes }: AppState) => notes.notes,
  (state: AppState, owner: NotesOwner) => selectNotesList(state, owner)?.ids,
  (notes, ids = []) => ids.flatMap((id) => notes[id] ?? []).sort(compareNotes),
)

import { ifNotFound } from '../../store/failures'
import { load, operation } from '../../store/operation'
import { ListUsers } from '../users/usersOperations'
import { type NewNote, type Note, type NoteInfo, type NotesOwner, notesKey } from './note'

/** Loads the newest notes about somebody, or `more` of them. */
export const ListNotes = load(
  'ListNotes',
  async (
    { more, ...owner }: NotesOwner & { readonly more?: boolean },
    { state: { notes }, services, dispatch },
  ) => {
    const pageToken = more ? notes.lists[notesKey(owner)]?.nextPageToken : undefined
    const page = await services.notes.listNotes(owner, { pageToken })
    // A note needs the name of whoever wrote it.
    await dispatch(ListUsers({ userIds: [...new Set(page.notes.map(({ coachId }) => coachId))] }))
    return page
  },
  {
    pendingId: ({ more, ...owner }) => `${more ? 'ListMoreNotes' : 'ListNotes'}-${notesKey(owner)}`,
  },
)

export const CreateNote = operation(
  'CreateNote',
  ({ submissionId, ...note }: NewNote & { submissionId?: string }, { services }) =>
    services.notes.createNote(note, submissionId),
)

export const UpdateNote = operation(
  'UpdateNote',
  ({ note, info, submissionId }: { note: Note; info: NoteInfo; submissionId?: string }, { services }) =>
    services.notes.updateNote(note, info, submissionId),
)

/** Deletes a note from the shown page, and loads what moves up into it. */
export const DeleteNote = operation(
  'DeleteNote',
  async ({ note, page }: { note: Note; page: number }, { services }) => {
    await services.notes.deleteNote(note).catch(ifNotFound)
    const owner = { groupId: note.groupId, userId: note.uid }
    // The note is gone, whether or not the others can be loaded.
    return services.notes.listNotes(owner, { offset: page }).catch(() => undefined)
  },
)

import { type Note as NoteMessage, Notes } from '../../../protocol/gen/halvex/app/v3/notes_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { timeFrom } from '../../gateway/wire'
import { changedFields } from '../../lib/changedFields'
import type { Complete } from '../../lib/complete'
import { type NewNote, type Note, type NoteInfo, type NotesOwner, notesPerPage } from './note'

/** Where a page begins: after the one that named this token, or as the page with this number. */
interface PageStart {
  readonly pageToken?: string | undefined
  readonly offset?: number | undefined
}

export function createNotesApi(gateway: Gateway) {
  const notes = gateway.client(Notes)
  return {
    async listNotes(owner: NotesOwner, start: PageStart = {}) {
      const page = await notes.listNotes({ ...owner, ...start, pageSize: notesPerPage })
      return {
        notes: gateway.records(page.notes, noteFrom),
        nextPageToken: page.nextPageToken ?? '',
        totalCount: page.totalCount ?? 0,
      }
    },

    createNote: async ({ owner, info }: NewNote, submissionId?: string) =>
      noteFrom((await notes.createNote({ ...owner, ...info }, sentAs(submissionId))).note),

    /** Sends only what differs from the stored note. */
    async updateNote(stored: Note, info: NoteInfo, submissionId?: string) {
      const changes = changedFields<NoteInfo>(stored, info)
      const { id, uid: userId, groupId } = stored
      const updateMask = { paths: Object.keys(changes) }
      const request = { id, userId, groupId, ...changes, updateMask }
      return noteFrom((await notes.updateNote(request, sentAs(submissionId))).note)
    },

    async deleteNote({ id, uid: userId, groupId }: Note) {
      await notes.deleteNote({ id, userId, groupId })
    },
  }
}

const noteFrom = (message: NoteMessage | undefined): Complete<Note> => ({
  id: message?.id ?? 0,
  uid: message?.uid ?? 0,
  coachId: message?.coachId ?? 0,
  groupId: message?.groupId ?? 0,
  note: message?.note ?? '',
  isCoachOnly: message?.isCoachOnly ?? false,
  createdAt: timeFrom(message?.createdAt) ?? 0,
  updatedAt: timeFrom(message?.updatedAt) ?? 0,
})

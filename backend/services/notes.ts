import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { type Note, NoteSchema, Notes } from '../../protocol/gen/halvex/app/v3/notes_pb'
import { Notification_Type } from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../src/lib/now'
import { notify } from '../notify'
import { pageOf } from '../pages'
import { isCoach, membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { masked } from '../updates'

/** Coaches write notes about the members of their team, who see those that aren't for coaches only. */
export const notes = service(Notes, (backend) => {
  const { tables } = backend
  const { notes: stored } = tables

  function find(caller: Caller, id: number | undefined): Note {
    const note = stored.get(id ?? 0)
    if (!note) throw refuse('This note no longer exists.', Code.NotFound)
    requireRole(tables, caller, note.groupId, MembershipRole.COACH)
    return note
  }

  function requireText(text: string | undefined) {
    if (!text?.trim()) throw refuse('The note cannot be empty', Code.InvalidArgument)
  }

  /** Tells an athlete of a note that they may read. */
  function tell({ id, uid = 0, coachId, groupId, isCoachOnly }: Note) {
    if (isCoachOnly) return
    notify(backend, [uid], {
      type: Notification_Type.NOTE,
      groupId,
      senderId: coachId,
      parentId: id,
      body: 'Added a note to your profile',
      data: { case: 'note', value: { noteId: id } },
    })
  }

  return {
    createNote({ groupId, userId, note: text, isCoachOnly = false }, caller) {
      requireRole(tables, caller, groupId, MembershipRole.COACH)
      requireText(text)
      if (!membershipIn(tables, userId ?? 0, groupId))
        throw refuse('They are not on your team.', Code.NotFound)
      const id = stored.nextId()
      const time = timestampFromMs(now())
      const note = create(NoteSchema, {
        id,
        uid: userId,
        coachId: caller.uid,
        groupId,
        note: text,
        isCoachOnly,
        lastModifiedByUid: caller.uid,
        createdAt: time,
        updatedAt: time,
      })
      stored.put(id, note)
      tell(note)
      return { note }
    },

    listNotes({ groupId, userId, offset = 0, pageSize = 3, pageToken }, caller) {
      const { role } = requireRole(tables, caller, groupId)
      const found = stored
        .by('uid', userId)
        .filter((note) => note.groupId === groupId)
        .filter(({ isCoachOnly }) => isCoach(role) || (userId === caller.uid && !isCoachOnly))
        .reverse()
      // The offset counts pages.
      const { items, nextPageToken } = pageOf(found.slice(offset * pageSize), { pageSize, pageToken })
      return { notes: items, nextPageToken, totalCount: found.length }
    },

    updateNote(request, caller) {
      const before = find(caller, request.id)
      if (before.coachId !== caller.uid) throw refuse('Only its author can change a note.')
      const note = masked(NoteSchema, before, request, ['note', 'isCoachOnly'])
      requireText(note.note)
      note.lastModifiedByUid = caller.uid
      note.updatedAt = timestampFromMs(now())
      stored.put(note.id ?? 0, note)
      if (before.isCoachOnly) tell(note)
      return { note }
    },

    deleteNote({ id }, caller) {
      stored.delete(find(caller, id).id ?? 0)
      return {}
    },
  }
})

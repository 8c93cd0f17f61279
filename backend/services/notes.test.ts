import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Notes } from '../../protocol/gen/halvex/app/v3/notes_pb'
import { createTestBackend } from '../../src/testing/backend'

test('a member reads only what is shared with them, others nothing, and only its author changes a note', async () => {
  const backend = await createTestBackend()
  const notes = createClient(Notes, backend.transport)
  const person = (name: string, role?: 'COACH' | 'CAPTAIN') => {
    const { uid, token } = backend.add(name, role)
    return { uid, headers: { authorization: `Bearer ${token}` } }
  }
  const [cas, cleo, ann, kim] = [
    person('Cas', 'COACH'),
    person('Cleo', 'COACH'),
    person('Ann'),
    person('Kim', 'CAPTAIN'),
  ]
  const about = { groupId: 1, userId: ann.uid }
  const { note } = await notes.createNote({ ...about, note: 'Shared' }, cas)
  await notes.createNote({ ...about, note: 'Secret', isCoachOnly: true }, cas)
  const read = async (by: typeof ann) => {
    const { notes: found, totalCount } = await notes.listNotes(about, by)
    return [found.map(({ note }) => note), totalCount]
  }
  expect(await read(cleo)).toEqual([['Secret', 'Shared'], 2])
  expect(await read(ann)).toEqual([['Shared'], 1])
  expect(await read(kim)).toEqual([[], 0])

  const change = { id: note?.id, note: 'Mine', updateMask: { paths: ['note'] } }
  for (const other of [cleo, ann, kim]) await expect(notes.updateNote(change, other)).rejects.toThrow()
  await expect(notes.deleteNote({ id: note?.id }, ann)).rejects.toThrow('role')
  await expect(notes.createNote({ ...about, note: 'About myself' }, ann)).rejects.toThrow('role')
  expect(backend.tables.notifications.all().map(({ uid, senderId }) => [uid, senderId])).toEqual([
    [ann.uid, cas.uid],
  ])
})

import { expect, test } from 'vitest'
import { createTestApp } from '../../testing/app'
import { pageCount } from './note'
import { CreateNote, DeleteNote, ListNotes, UpdateNote } from './notesOperations'
import { selectNotes, selectNotesList } from './notesSelectors'

test('notes are written, read three at a time, changed and deleted', async () => {
  const { store, backend } = await createTestApp('COACH')
  const owner = { groupId: 1, userId: backend.add('Bea').uid }
  const shown = () => selectNotes(store.getState(), owner).map(({ note }) => note)
  const pages = () =>
    pageCount(selectNotesList(store.getState(), owner) ?? { ids: [], totalCount: 0, nextPageToken: '' })
  const write = (note: string, isCoachOnly = false) =>
    store.dispatch(CreateNote({ owner, info: { note, isCoachOnly } })).unwrap()

  for (const text of ['1', '2', '3', '4', '5', '6']) await write(text)
  await store.dispatch(ListNotes(owner)).unwrap()
  expect([shown(), pages()]).toEqual([['6', '5', '4'], 2])
  const newest = await write('7', true)
  expect([shown(), pages()]).toEqual([['7', '6', '5', '4'], 3])

  const [, , fifth] = selectNotes(store.getState(), owner)
  if (!fifth) throw new Error('It is loaded')
  await store.dispatch(DeleteNote({ note: fifth, page: 0 })).unwrap()
  expect([shown(), pages()]).toEqual([['7', '6', '4'], 2])
  await store.dispatch(ListNotes({ ...owner, more: true })).unwrap()
  expect(shown()).toEqual(['7', '6', '4', '3', '2', '1'])

  const [, sixth] = selectNotes(store.getState(), owner)
  if (!sixth) throw new Error('It is loaded')
  // Another coach has deleted it meanwhile.
  backend.tables.notes.delete(sixth.id)
  await store.dispatch(DeleteNote({ note: sixth, page: 0 })).unwrap()
  expect(shown()).toEqual(['7', '4', '3', '2', '1'])

  const info = { note: newest.note, isCoachOnly: false }
  expect(await store.dispatch(UpdateNote({ note: newest, info })).unwrap()).toMatchObject(info)
  backend.tables.notes.delete(newest.id)
  await store.dispatch(UpdateNote({ note: newest, info }))
  expect(shown()).toEqual(['4', '3', '2', '1'])
})

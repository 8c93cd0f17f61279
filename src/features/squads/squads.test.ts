import { expect, test } from 'vitest'
import { quietly } from '../../store/operation'
import { createTestApp } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { UpdateUserSquad } from '../memberships/membershipsOperations'
import { CreateSquad, DeleteSquad, ListSquads, UpdateSquad } from './squadsOperations'
import { selectGroupSquads } from './squadsSelectors'

test('squads are created, renamed, listed again and deleted', async () => {
  const { store, backend } = await createTestApp()
  const shown = () => selectGroupSquads(store.getState())?.map(({ name, color }) => `${name} ${color}`)
  expect(shown()).toBeUndefined()

  const novices = await store.dispatch(CreateSquad({ groupId: 1, name: 'Novices', color: '0D53AD' })).unwrap()
  await store.dispatch(CreateSquad({ groupId: 1, name: 'Masters', color: 'FFFFFF' })).unwrap()
  const change = UpdateSquad({ before: novices, info: { name: 'Seniors' } })
  const seniors = await store.dispatch(change).unwrap()
  await store.dispatch(ListSquads({ groupId: 1 })).unwrap()
  expect(shown()).toEqual(['Seniors 0D53AD', 'Masters FFFFFF'])

  // Somebody else renames it while a form is open.
  const stored = backend.tables.squads.get(novices.id)
  if (stored) backend.tables.squads.put(novices.id, { ...stored, name: 'Juniors' })
  await store.dispatch(ListSquads({ groupId: 1 })).unwrap()
  await store.dispatch(UpdateSquad({ before: seniors, info: { ...seniors, color: 'C62828' } })).unwrap()
  expect(shown()).toEqual(['Juniors C62828', 'Masters FFFFFF'])

  await store.dispatch(DeleteSquad({ squadId: novices.id })).unwrap()
  expect(shown()).toEqual(['Masters FFFFFF'])
  expect(backend.tables.squads.all()).toHaveLength(1)

  // Somebody else has deleted the other one meanwhile.
  const [masters] = selectGroupSquads(store.getState()) ?? []
  backend.tables.squads.delete(masters?.id ?? 0)
  await store.dispatch(DeleteSquad({ squadId: masters?.id ?? 0 })).unwrap()
  expect(shown()).toEqual([])
})

test('a squad that somebody else has deleted is offered once at the most', async () => {
  const { store, backend } = await createTestApp()
  const { id } = await store.dispatch(CreateSquad({ groupId: 1, name: 'Novices', color: '' })).unwrap()
  backend.tables.squads.delete(id)
  await store.dispatch(UpdateUserSquad({ userId: 1, targetSquadId: id }))
  await waitFor(() => expect(selectGroupSquads(store.getState())).toEqual([]))
})

test('an athlete sees the squads but can’t change them, and is told so', async () => {
  const { store, failures } = await createTestApp('ATHLETE')
  await store.dispatch(ListSquads({ groupId: 1 })).unwrap()
  const attempt = CreateSquad({ groupId: 1, name: 'Mine', color: 'FFFFFF' })

  await expect(store.dispatch(attempt).unwrap()).rejects.toMatchObject({ code: 'permissionDenied' })
  expect(failures).toMatchObject([{ message: 'Your role in this team doesn’t allow this.' }])
  await store.dispatch(quietly(attempt))
  expect(failures).toHaveLength(1)
  expect(selectGroupSquads(store.getState())).toEqual([])
})

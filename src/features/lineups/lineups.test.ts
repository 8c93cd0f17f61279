import { create } from '@bufbuild/protobuf'
import { expect, test, vi } from 'vitest'
import {
  Lineup_NullableInt32Schema,
  type Lineup as LineupMessage,
} from '../../../protocol/gen/halvex/app/v3/lineups_pb'
import { now } from '../../lib/now'
import { hour } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { CreateAvailability } from '../calendar/availabilitiesOperations'
import type { AvailabilityType } from '../calendar/availability'
import { CreateEvent } from '../calendar/calendarOperations'
import { CreateGroup } from '../groups/groupsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import { drawStoredBoard } from './drawnBoard'
import { averageWeight, seatNumber } from './lineup'
import {
  CreateLineup,
  DeleteLineup,
  ListLineups,
  MoveAthleteInLineup,
  ReorderLineups,
  SelectLineupCalendarEvent,
  UpdateLineup,
} from './lineupsOperations'
import {
  selectLineupAvailabilities,
  selectLineupEvent,
  selectLineups,
  selectUnassignedAthletes,
} from './lineupsSelectors'

vi.mock('./boardPicture', () => ({ drawBoard: async () => new File([], 'board.png') }))

test('seats have numbers, and the coxswain’s a letter', () => {
  const labels = (length: number, isRowingBoat: boolean) =>
    Array.from({ length }, (_, index) => seatNumber(index, length, isRowingBoat)).join('')
  expect([labels(9, true), labels(5, true), labels(4, true), labels(9, false)]).toEqual([
    '12345678C',
    '1234C',
    '1234',
    '123456789',
  ])
  expect(averageWeight([180, undefined, 190, undefined, 110])).toBe(185)
  expect(averageWeight([undefined, 0])).toBeUndefined()
})

async function createBoard() {
  const app = await createTestApp()
  const { store, backend } = app
  const [bea, cem] = [backend.add('Bea').uid, backend.add('Cem', 'CAPTAIN').uid]
  const build = (name: string, boatType?: 'doubleScull') =>
    store.dispatch(CreateLineup({ groupId: 1, name, boatType })).unwrap()
  const [double, shore] = [await build('Double', 'doubleScull'), await build('Shore')]
  const put = (athleteId: number, endLineupId?: number, endIndex?: number) =>
    store.dispatch(
      MoveAthleteInLineup({
        groupId: 1,
        athleteId,
        endLineupId,
        endIndex,
        isSwapping: endLineupId === double.id,
      }),
    )
  const board = () => selectLineups(store.getState())?.map(({ name, uids }) => `${name}: ${uids.join()}`)
  return { ...app, bea, cem, double, shore, put, board }
}

test('a board shows every change at once, and has them all after a reload', async () => {
  const { store, bea, cem, double, shore, put, board } = await createBoard()
  void put(bea, double.id, 0)
  void put(cem, shore.id)
  void put(cem, double.id, 0)
  void store.dispatch(UpdateLineup({ groupId: 1, id: shore.id, name: 'Ashore' }))
  void store.dispatch(ReorderLineups({ groupId: 1, id: 1, targetId: 2 }))
  const expected = [`Ashore: ${bea}`, `Double: ${cem},`]
  expect(board()).toEqual(expected)

  await settled(store)
  expect(board()).toEqual(expected)
  await store.dispatch(ListLineups({ groupId: 1 })).unwrap()
  expect(board()).toEqual(expected)

  await store.dispatch(DeleteLineup({ groupId: 1, id: double.id })).unwrap()
  expect(board()).toEqual([`Ashore: ${bea}`])
})

test('what the gateway refuses is taken back, and later changes stay', async () => {
  const { store, backend, failures, bea, cem, double, shore, put, board } = await createBoard()
  await put(bea, shore.id)
  // Another coach has deleted the line-up meanwhile.
  const lineups = backend.data.values<readonly number[]>('lineupOrders')
  lineups.put('1', [shore.id])
  void put(bea, double.id, 0)
  void put(cem, shore.id)
  expect(board()).toEqual([`Double: ${bea},`, `Shore: ${cem}`])
  await settled(store)
  expect(board()).toEqual([`Shore: ${bea},${cem}`])
  expect(failures).toMatchObject([{ message: 'This lineup no longer exists.' }])
})

test('nobody loses a seat that another coach has given them meanwhile', async () => {
  const { store, backend, failures, bea, cem, double, shore, put, board } = await createBoard()
  const { lineups } = backend.tables
  const [first, second] = [{ value: bea }, {}].map((seat) => create(Lineup_NullableInt32Schema, seat))
  lineups.put(double.id, { ...lineups.get(double.id), uids: [first, second] } as LineupMessage)
  const refused = { message: 'Somebody else has changed this lineup meanwhile.' }
  // The open board hears of it while the tap is on its way.
  const listing = store.dispatch(ListLineups({ groupId: 1 }))
  await Promise.all([listing, put(cem, double.id, 0)])
  await settled(store)
  expect(failures).toMatchObject([refused])
  expect(board()).toContain(`Double: ${bea},`)

  lineups.put(shore.id, { ...lineups.get(shore.id), uids: [first] } as LineupMessage)
  lineups.put(double.id, { ...lineups.get(double.id), uids: [second, second] } as LineupMessage)
  await put(bea)
  await settled(store)
  expect(failures).toMatchObject([refused, refused])
  expect(board()).toContain(`Shore: ${bea}`)
  await put(cem, double.id, 1)
  expect(board()).toContain(`Double: ,${cem}`)

  // Nor is the team sent a picture without them.
  lineups.put(shore.id, { ...lineups.get(shore.id), uids: [second] } as LineupMessage)
  vi.stubGlobal('window', { innerWidth: 320 })
  const drawn = await store.dispatch(drawStoredBoard())
  vi.unstubAllGlobals()
  expect(drawn?.lineups).toMatchObject([{}, { uids: [null] }])
})

test('whoever was put into a new line-up before its answer came stays there', async () => {
  const { store, bea, put, board } = await createBoard()
  // The gateway gives the first answer again.
  const create = () =>
    store.dispatch(CreateLineup({ groupId: 1, name: 'New', submissionId: 'board' })).unwrap()
  await put(bea, (await create()).id)
  await create()
  expect(board()).toContain(`New: ${bea}`)
})

test('a line-up takes the place of the one that it was dropped on, also when another coach has deleted one', async () => {
  const { store, backend, double, shore, board } = await createBoard()
  const third = await store.dispatch(CreateLineup({ groupId: 1, name: 'Third' })).unwrap()
  backend.data.values<readonly number[]>('lineupOrders').put('1', [shore.id, third.id])
  const drop = (targetId: number) =>
    store.dispatch(ReorderLineups({ groupId: 1, id: third.id, targetId })).unwrap()
  await drop(shore.id)
  expect(board()).toEqual(['Third: ', 'Shore: '])
  await drop(double.id)
  expect(board()).toEqual(['Third: ', 'Shore: '])
})

test('athletes and captains without a seat are ashore, and first among them who comes to the next practice', async () => {
  const { store, backend } = await createTestApp()
  const add = (name: string, role?: 'CAPTAIN' | 'PARENT' | 'BOT') => backend.add(name, role).uid
  const [bea, cem, dunya, eli] = [add('Bea'), add('Cem', 'CAPTAIN'), add('Dunya'), add('Eli')]
  add('Pat', 'PARENT')
  add('Robot', 'BOT')
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const ashore = () => selectUnassignedAthletes(store.getState()).map(({ firstName }) => firstName)
  expect(ashore().toSorted()).toEqual(['Bea', 'Cem', 'Dunya', 'Eli'])

  const start = now() + hour
  const practice = { id: -1, groupId: 1, title: 'Practice', start, end: start + hour, timezone: 'UTC' }
  const { entries } = await store
    .dispatch(CreateEvent({ info: { ...practice, media: [], mentions: [] } }))
    .unwrap()
  const calendarId = entries[0]?.id ?? 0
  const rsvp = (userId: number, type: AvailabilityType) =>
    store.dispatch(CreateAvailability({ id: -1, userId, calendarId, type })).unwrap()
  await rsvp(eli, 'available')
  await rsvp(cem, 'unavailable')
  await rsvp(dunya, 'toBeDetermined')
  store.dispatch(SelectLineupCalendarEvent(calendarId))
  expect(ashore()).toEqual(['Eli', 'Cem', 'Dunya', 'Bea'])
  expect(selectLineupAvailabilities(store.getState())[bea]?.type).toBe('toBeDetermined')

  const { id } = await store
    .dispatch(CreateLineup({ groupId: 1, name: 'Single', boatType: 'singleScull' }))
    .unwrap()
  const seat = { groupId: 1, endLineupId: id, endIndex: 0, isSwapping: true }
  await store.dispatch(MoveAthleteInLineup({ ...seat, athleteId: eli })).unwrap()
  expect(ashore()).toEqual(['Cem', 'Dunya', 'Bea'])
  // Who comes to it says nothing on the board of another team.
  await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  expect(selectLineupEvent(store.getState())).toBeUndefined()
})

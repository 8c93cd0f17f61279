import { randomBytes } from 'node:crypto'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import { CalendarEntries } from '../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Notifications } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { Squads } from '../protocol/gen/halvex/app/v3/squads_pb'
import { now, setNow } from '../src/lib/now'
import { day, hour, minute } from '../src/lib/spans'
import { createTestBackend } from '../src/testing/backend'
import { forgetOldAnswers } from './answers'
import type { Backend } from './backend'
import { addAnnouncement } from './services/announcements'

afterEach(() => setNow())

const remembered = ({ data }: Backend) => data.values<{ message?: Uint8Array }>('answers').all()

test('an answer is remembered for a month, or until what it tells of is deleted', async () => {
  const backend = await createTestBackend()
  const { firebaseUid } = backend.add('Cas', 'COACH')
  const squads = createClient(Squads, backend.transport)
  const as = (id: string, sub = firebaseUid) => {
    const authorization = `Bearer ${backend.tokens.sign({ sub })}`
    return { headers: { authorization, 'request-id': id } }
  }
  const add = (name: string) => squads.createSquad({ groupId: 1, name }, as(name))
  const texts = () => remembered(backend).map(({ message }) => Buffer.from(message ?? []).toString())

  const { id } = await add('Novices')
  expect(await add('Novices')).toMatchObject({ id })
  await squads.deleteSquad({ groupId: 1, id }, as('deletion'))
  await squads.deleteSquad({ groupId: 1, id }, as('deletion'))
  await expect(add('Novices')).rejects.toThrow('deleted')
  expect(texts()).toEqual(['', ''])
  expect(backend.tables.squads.all()).toEqual([])

  const seniors = await add('Seniors')
  // What one is told, nobody else hears by the same id.
  const other = as('Seniors', backend.add('Ann').firebaseUid)
  await expect(squads.createSquad({ groupId: 1, name: 'Seniors' }, other)).rejects.toThrow('role')
  setNow(now() + 29 * day)
  await add('Juniors')
  expect(await add('Seniors')).toEqual(seniors)
  setNow(now() + 2 * day)
  await add('Masters')
  await forgetOldAnswers(backend.data)
  expect(texts()).toEqual([expect.stringContaining('Juniors'), expect.stringContaining('Masters')])
})

test('the answer of a long series is given again, and takes little room until then', async () => {
  const backend = await createTestBackend()
  const authorization = `Bearer ${backend.add('Cas', 'COACH').token}`
  const calendar = createClient(CalendarEntries, backend.transport)
  const [start, end] = [timestampFromMs(now()), timestampFromMs(now() + hour)]
  const event = { groupId: 1, title: 'Practice', notes: 'x'.repeat(1000), start, end, timezone: 'UTC' }
  const add = () =>
    calendar.createRecurringCalendarEntry(
      { ...event, until: timestampFromMs(now() + 300 * day) },
      { headers: { authorization, 'request-id': 'series' } },
    )
  const added = await add()
  expect(await add()).toEqual(added)
  expect(backend.tables.calendarEntries.all()).toEqual(added.entries)
  expect(remembered(backend)[0]?.message?.length).toBeLessThan(1000)

  // What even packed is too long is not said to be deleted.
  const { calendarEntries } = backend.tables
  for (const entry of calendarEntries.all())
    calendarEntries.put(entry.id ?? 0, { ...entry, notes: randomBytes(7500).toString('base64') })
  const rename = () =>
    calendar.updateRecurringCalendarEntry(
      { id: added.entries[0]?.id, title: 'Long Row', updateMask: { paths: ['title'] } },
      { headers: { authorization, 'request-id': 'title' } },
    )
  await rename()
  await expect(rename()).rejects.toThrow('saved already')
})

test('whoever marks something as read once more hears how much is unread by now', async () => {
  const backend = await createTestBackend()
  const authorization = `Bearer ${backend.add('Cas').token}`
  const post = () => addAnnouncement(backend.tables, { uid: backend.add('Ann').uid, groupId: 1 })
  const notifications = createClient(Notifications, backend.transport)
  const seen = { groupId: 1, until: post().createdAt }
  const read = () =>
    notifications.readNotifications(seen, { headers: { authorization, 'request-id': 'reading' } })
  expect(await read()).toMatchObject({ posts: 0 })
  setNow(now() + minute)
  post()
  expect(await read()).toMatchObject({ posts: 1 })
})

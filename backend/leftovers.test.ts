import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test, vi } from 'vitest'
import { Announcements } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { CalendarEntries } from '../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Likes } from '../protocol/gen/halvex/app/v3/likes_pb'
import { now, setNow } from '../src/lib/now'
import { day, hour } from '../src/lib/spans'
import { createTestBackend } from '../src/testing/backend'
import { waitFor } from '../src/testing/waiting'
import { followDeletions, tidyUp } from './leftovers'

afterEach(() => setNow())

async function start() {
  const backend = await createTestBackend()
  followDeletions(backend)
  const as = ({ token }: { token: string }) => ({ headers: { authorization: `Bearer ${token}` } })
  const [cas, ann] = [backend.add('Cas', 'COACH'), backend.add('Ann')]
  const calendar = createClient(CalendarEntries, backend.transport)
  const [begin, end] = [timestampFromMs(now()), timestampFromMs(now() + hour)]
  const plan = { activity: 1, workoutType: 1, meters: 2000 }
  const event = { groupId: 1, title: 'Test', start: begin, end, ...plan }
  return {
    ...backend,
    calendar,
    cas: as(cas),
    ann: as(ann),
    addEvent: async () => (await calendar.createCalendarEntryWithWorkoutSpec(event, as(cas))).entry?.id,
  }
}

test('what people were told of an event goes with it, and so does its workout', async () => {
  const backend = await start()
  const { tables, calendar, cas, addEvent } = backend
  const left = () => [tables.notifications.all().length, tables.workoutSpecs.all().length]
  const [id] = [await addEvent(), await addEvent()]
  expect(left()).toEqual([2, 2])
  await calendar.deleteCalendarEntry({ id }, cas)
  await waitFor(() => expect(left()).toEqual([1, 1]))

  // A clock that is wrong makes nothing old.
  setNow(now() + 400 * day)
  await tidyUp(backend)
  expect(left()).toEqual([1, 1])
  const later = tables.notifications.nextId()
  for (const told of tables.notifications.all())
    tables.notifications.put(later, { ...told, id: later, createdAt: timestampFromMs(now()) })
  await tidyUp(backend)
  expect(tables.notifications.all().map(({ id }) => id)).toEqual([later])
})

test('open apps hear how much is unread once something was deleted or taken back', async () => {
  const { transport, events, cas, ann } = await start()
  vi.spyOn(events, 'isHeard').mockReturnValue(true)
  const send = vi.spyOn(events, 'send')
  const [posts, likes] = [createClient(Announcements, transport), createClient(Likes, transport)]
  const told = async (firebaseUid: string, total: number) => {
    const unread = expect.objectContaining({ groupId: 1, total })
    await waitFor(() =>
      expect(send).toHaveBeenLastCalledWith(firebaseUid, expect.objectContaining({ unread })),
    )
  }
  const content = { case: 'plain', value: {} } as const
  const post = await posts.createAnnouncement({ groupId: 1, message: 'Boats out at six', content }, cas)
  await likes.createLike({ parentId: post.id }, ann)
  await likes.deleteLike({ parentId: post.id }, ann)
  await told('identity of Cas', 0)
  await posts.deleteAnnouncement({ id: post.id }, cas)
  await told('identity of Ann', 0)
})

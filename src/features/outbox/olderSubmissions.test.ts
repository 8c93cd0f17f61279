import { create } from '@bufbuild/protobuf'
import { expect, test, vi } from 'vitest'
import { addMessage } from '../../../backend/chats'
import { Chat_Type, ChatSchema } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { unreachable } from '../../lib/unreachable'
import { createTestApp, settled, type TestApp } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { newPost } from '../announcements/announcement'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { CreateEvent } from '../calendar/calendarOperations'
import { newEvent } from '../events/eventForm'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout } from '../workouts/workoutsOperations'
import { ResumeSubmissions } from './outboxOperations'
import { selectSubmissions } from './outboxSelectors'

const post = { ...newPost, message: 'Regatta', location: 'Lake' }
const event = { ...newEvent(1), title: 'Practice', location: 'Lake' }
const workout = { ...emptyWorkoutInfo, meters: 2000, workingSeconds: 480, groups: [1], name: 'Row' }

/** Leaves a submission on the device as another build has kept it, and opens the app again. */
async function reopen(app: TestApp, submission: object, version?: number) {
  const uid = app.store.getState().auth.userId ?? 0
  const waiting = {
    id: 'older',
    groupId: 1,
    type: 'update',
    status: 'pending',
    createdAt: Date.now(),
    files: [],
  }
  const kept = { submission: { ...waiting, ...submission }, files: [], ...(version && { version }) }
  await app.platform.unsentStore.put(uid, 'older', kept)
  const next = await createTestApp('COACH', app)
  await settled(next.store)
  expect(selectSubmissions(next.store.getState())).toEqual([])
  return { next, left: await app.platform.unsentStore.list(uid) }
}

test('a new record whose only try had no answer is sent', async () => {
  const app = await createTestApp()
  const { left } = await reopen(app, { parent: 'announcement', type: 'create', info: post, unanswered: post })
  expect(app.backend.tables.announcements.all()).toMatchObject([{ message: 'Regatta' }])
  expect(left).toEqual([])
})

test.each<
  [
    string,
    (app: TestApp) => Promise<object>,
    'announcements' | 'calendarEntries' | 'messages' | 'workouts',
    object,
  ]
>([
  [
    'post',
    async ({ store }) => {
      const { id } = await store.dispatch(CreateAnnouncement({ groupId: 1, info: post, id: 'post' })).unwrap()
      return { parent: 'announcement', parentId: id, info: { ...post, message: 'Race' } }
    },
    'announcements',
    { message: 'Race', location: 'Lake' },
  ],
  [
    'message',
    async ({ backend: { tables } }) => {
      tables.chats.put(1, create(ChatSchema, { id: 1, type: Chat_Type.GROUP, groupId: 1 }))
      const { id } = addMessage(tables, { chatId: 1, uid: 1, text: 'At 4' })
      const info = { id, chatId: 1, text: 'At 5', mentions: [], media: [] }
      return { parent: 'message', parentId: id, info }
    },
    'messages',
    { text: 'At 5' },
  ],
  [
    'event',
    async ({ store }) => {
      const { entries } = await store.dispatch(CreateEvent({ info: event })).unwrap()
      return { parent: 'event', info: { info: { ...event, id: entries[0]?.id, title: 'Race' } } }
    },
    'calendarEntries',
    { title: 'Race', location: 'Lake' },
  ],
  [
    'workout',
    async ({ store }) => {
      const row = { ...workout, tags: { 1: [store.getState().auth.userId ?? 0] } }
      const created = await store.dispatch(CreateWorkout({ info: row, idempotencyKey: 'row' })).unwrap()
      const info = { ...row, name: 'Race', savedGroups: undefined }
      return { parent: 'workout', parentId: created.workout.id, info }
    },
    'workouts',
    { name: 'Race', meters: 2000 },
  ],
])('a changed %s that doesn’t say how its form began is saved', async (_, change, table, record) => {
  const app = await createTestApp()
  const { left } = await reopen(app, await change(app))
  expect(app.backend.tables[table].all()).toMatchObject([record])
  expect(left).toEqual([])
})

test('what the gateway must be asked about waits until it answers', async () => {
  const app = await createTestApp()
  const { entries } = await app.store.dispatch(CreateEvent({ info: event })).unwrap()
  const { unary } = app.backend.transport
  const calls = vi.spyOn(app.backend.transport, 'unary').mockImplementation((...call) => {
    if (call[0].name === 'GetCalendarEvent') throw unreachable()
    return unary(...call)
  })
  const info = { info: { ...event, id: entries[0]?.id, title: 'Race' } }
  const { next, left } = await reopen(app, { parent: 'event', info })
  expect(left).toHaveLength(1)
  calls.mockRestore()
  next.store.dispatch(ResumeSubmissions())
  await waitFor(() =>
    expect(app.backend.tables.calendarEntries.all()).toMatchObject([{ title: 'Race', location: 'Lake' }]),
  )
})

test.each<[string, object, version?: number]>([
  ['a kind that this build doesn’t know', { parent: 'poll', type: 'create', info: { question: 'When?' } }, 2],
  ['a newer build’s shape', { parent: 'announcement', type: 'create', info: { words: 'Regatta' } }, 1000],
  ['the change of something that is gone', { parent: 'announcement', parentId: 7, info: post }],
])('%s goes, and its author is told', async (_, submission, version) => {
  const { next, left } = await reopen(await createTestApp(), submission, version)
  expect(next.failures.map(({ message }) => message)).toEqual([
    'Something that you wrote in another version of the app can’t be sent any more.',
  ])
  expect(left).toEqual([])
  expect(next.backend.tables.announcements.all()).toEqual([])
})

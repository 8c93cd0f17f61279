import { create } from '@bufbuild/protobuf'
import { expect, test, vi } from 'vitest'
import { Chat_Type, ChatSchema } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { createTestApp, loseAnswers } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { newPost } from '../announcements/announcement'
import { SignOut } from '../auth/authOperations'
import type { CalendarEntry } from '../calendar/calendarEntry'
import { newEvent } from '../events/eventForm'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { DiscardSubmission, EnqueueOperation, type GivenSubmission, newSubmission } from './outboxOperations'
import { selectSubmissions } from './outboxSelectors'

vi.mock('../../lib/wait', () => ({
  wait: (time: number) => new Promise((resolve) => setTimeout(resolve, time / 1000)),
}))

type Kind = readonly [
  table:
    | 'announcements'
    | 'calendarEntries'
    | 'comments'
    | 'lineups'
    | 'messages'
    | 'notes'
    | 'squads'
    | 'workouts',
  info: object,
  /** How the form of the stored record says something else. */
  change?: (stored: object) => object,
]

const owner = { groupId: 1, userId: 1 }
const practice = { ...newEvent(1), title: 'Practice', notes: 'Bring lights' }
const row = {
  ...emptyWorkoutInfo,
  timestamp: 5000,
  meters: 2000,
  workingSeconds: 480,
  groups: [1],
  tags: { 1: [1] },
}
const post = { ...newPost, message: 'Boats out at 4', details: 'Ask \\{0}', mentions: [1] }

const kinds: Readonly<Record<string, Kind>> = {
  announcement: [
    'announcements',
    post,
    (before) => ({ ...post, before, message: 'At 5', details: undefined, mentions: [] }),
  ],
  comment: [
    'comments',
    { announcementId: 1, text: 'At 4?', mentions: [] },
    (before) => ({ announcementId: 1, before, text: 'At \\{0}?', mentions: [1] }),
  ],
  message: [
    'messages',
    { chatId: 1, text: 'At 4?', mentions: [], media: [] },
    (before) => ({ chatId: 1, before, text: 'At \\{0}?', mentions: [1], media: [] }),
  ],
  event: [
    'calendarEntries',
    { info: practice },
    (stored) => {
      const [entry] = (stored as { readonly entries: readonly CalendarEntry[] }).entries
      return { info: { ...practice, ...entry, title: 'Row', notes: undefined }, before: { entry } }
    },
  ],
  workout: ['workouts', row, (before) => ({ ...row, before, savedGroups: [1], name: 'Race', meters: 1000 })],
  squad: [
    'squads',
    { groupId: 1, name: 'Novices', color: '0D53AD' },
    (before) => ({ ...before, before, name: 'Novises', color: 'C62828' }),
  ],
  lineup: ['lineups', { groupId: 1, name: 'Eight' }],
  note: [
    'notes',
    { owner, info: { note: 'Long at 4', isCoachOnly: true } },
    (stored) => ({ owner, stored, info: { note: 'Short at 5', isCoachOnly: false } }),
  ],
}

/** A team with a post, in which something is written. */
async function createTeam([table]: Kind) {
  const app = await createTestApp()
  const { store, backend } = app
  backend.tables.chats.put(1, create(ChatSchema, { id: 1, type: Chat_Type.GROUP, groupId: 1 }))
  async function submit(given: object) {
    const submission = newSubmission({ groupId: 1, files: [], ...given } as unknown as GivenSubmission)
    const result = await store.dispatch(EnqueueOperation({ submission, isFormOpen: () => true }))
    return result.payload as { readonly id: number }
  }
  if (table !== 'announcements') await submit({ parent: 'announcement', type: 'create', info: post })
  /** Gives something up whose answer is lost, or which didn't even arrive. */
  async function giveUp(given: object, isReached = true) {
    const hear = loseAnswers(backend, isReached)
    void submit(given)
    await waitFor(() => expect(selectSubmissions(store.getState())[0]?.unanswered).toHaveLength(1))
    const stored = backend.tables[table].all()
    for (const submission of selectSubmissions(store.getState()))
      store.dispatch(DiscardSubmission(submission))
    hear()
    await waitFor(() => expect(store.getState().outbox.submissions).toEqual([]))
    return stored
  }
  // In a chat a line stays where a message was deleted.
  const isThere = (record: object) => !('isRemoved' in record && record.isRemoved)
  return { ...app, submit, giveUp, records: () => backend.tables[table].all().filter(isThere) }
}

test.concurrent.each(Object.entries(kinds))('a new %s that was given up is gone', async (parent, kind) => {
  const { giveUp, records } = await createTeam(kind)
  const create = { parent, type: 'create', info: kind[1] }
  expect(await giveUp(create)).toHaveLength(1)
  expect(records()).toEqual([])
  await giveUp(create, false)
  expect(records()).toEqual([])
})

test.concurrent('what was given up without a way to the gateway is taken back once its author is there again', async () => {
  const app = await createTeam(['comments', {}])
  const { store, backend, submit } = app
  const author = app.identity.current?.uid
  const info = { announcementId: 1, text: 'At 4?', mentions: [] }
  const hear = loseAnswers(backend)
  await submit({ id: 'given up', parent: 'comment', type: 'create', info })
  const { length } = backend.tables.comments.all()
  store.dispatch(DiscardSubmission({ id: 'given up' }))
  const kept = () => app.platform.unsentStore.list(store.getState().auth.userId ?? 0)
  await waitFor(async () => expect(await kept()).toMatchObject([{ submission: { status: 'discarded' } }]))
  await store.dispatch(SignOut())
  hear()
  expect(length).toBe(1)
  app.identity.become(author)
  await waitFor(() => expect(backend.tables.comments.all()).toEqual([]))
  await waitFor(async () => expect(await kept()).toEqual([]))
})

test.concurrent.each(Object.entries(kinds).filter(([, kind]) => kind[2]))(
  'a stored %s is as it was once its change was given up',
  async (parent, kind) => {
    const { submit, giveUp, records } = await createTeam(kind)
    const [, info, change] = kind
    const stored = await submit({ parent, type: 'create', info })
    const [before] = records()
    const update = { parent, type: 'update', parentId: stored.id, info: change?.(stored) }
    expect(await giveUp(update)).not.toMatchObject([{ ...before, updatedAt: expect.anything() }])
    expect(records()).toEqual([{ ...before, updatedAt: expect.anything() }])
  },
)

test('a change that is being taken back on a slow line leaves what was written after it', async () => {
  const { submit, store, backend, records } = await createTeam(['messages', {}])
  const form = { parent: 'message', mentions: [], media: [] }
  const say = (text: string, before?: { readonly id: number }) =>
    submit({
      ...form,
      type: before ? 'update' : 'create',
      parentId: before?.id,
      info: { chatId: 1, text, mentions: [], media: [], before },
    })
  const before = await say('At 4')
  const hear = loseAnswers(backend)
  await say('At 5', before)
  hear()
  const { unary } = backend.transport
  const slow = vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    slow.mockRestore()
    await new Promise((resolve) => setTimeout(resolve, 300))
    return unary(...call)
  })
  for (const submission of selectSubmissions(store.getState())) store.dispatch(DiscardSubmission(submission))
  await waitFor(() => expect(backend.transport.unary).toBe(unary))
  await say('At 6', before)
  await new Promise((resolve) => setTimeout(resolve, 500))
  expect(records()).toMatchObject([{ text: 'At 6' }])
})

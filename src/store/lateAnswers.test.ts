import { create } from '@bufbuild/protobuf'
import { expect, test, vi } from 'vitest'
import { SquadSchema } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { newPost } from '../features/announcements/announcement'
import {
  CreateAnnouncement,
  DeleteAnnouncement,
  UpdateAnnouncement,
} from '../features/announcements/announcementsOperations'
import { CreateEvent, DeleteCalendarEntry, UpdateEvent } from '../features/calendar/calendarOperations'
import { selectWeeks } from '../features/calendar/calendarSelectors'
import { ListCalendarEvents } from '../features/calendar/scheduleOperations'
import { CreateChat, GetChats, UpdateChat } from '../features/chats/chatsOperations'
import { sendComment } from '../features/comments/commentsOperations'
import { GetFeed } from '../features/feed/feedOperations'
import { selectFeedPosts } from '../features/feed/feedSelectors'
import { LikeAction } from '../features/likes/likesOperations'
import { CreateNote, DeleteNote, ListNotes, UpdateNote } from '../features/notes/notesOperations'
import { selectNotes, selectNotesList } from '../features/notes/notesSelectors'
import { CreateSquad, DeleteSquad, ListSquads, UpdateSquad } from '../features/squads/squadsOperations'
import { now } from '../lib/now'
import { hour } from '../lib/spans'
import { createTestApp, holdCalls, settled, type TestApp } from '../testing/app'
import { waitUntil } from '../testing/waiting'
import type { AppState } from './state'

interface Records {
  /** Of the gateway, that lists them. */
  readonly method: string
  readonly load: () => Promise<unknown>
  /** Changes one, deletes one, and makes another. */
  readonly change: () => Promise<unknown>
  readonly shown: (state: AppState) => unknown
}

const groupId = 1

/** Each has two records already. */
const kinds: Readonly<Record<string, (app: TestApp) => Promise<Records>>> = {
  async squads({ store }) {
    const create = (name: string) => store.dispatch(CreateSquad({ groupId, name, color: '0D53AD' })).unwrap()
    const [first, second] = [await create('One'), await create('Two')]
    return {
      method: 'ListSquads',
      load: () => store.dispatch(ListSquads({ groupId })),
      async change() {
        await store.dispatch(UpdateSquad({ before: first, info: { name: 'First' } })).unwrap()
        await store.dispatch(DeleteSquad({ squadId: second.id })).unwrap()
        await create('Three')
      },
      shown: ({ squads }) => squads.groupSquads[groupId]?.map((id) => squads.squads[id]?.name),
    }
  },
  async chats({ store, backend }) {
    const users = [backend.add('Bea').uid]
    const create = (name: string) => store.dispatch(CreateChat({ groupId, name, users })).unwrap()
    const before = await create('One')
    return {
      method: 'ListChats',
      load: () => store.dispatch(GetChats()),
      async change() {
        await store.dispatch(UpdateChat({ before, info: { name: 'First' } })).unwrap()
        await create('Two')
      },
      shown: ({ chats }) => chats.chatsByGroup[groupId]?.map((id) => chats.chats[id]?.name),
    }
  },
  async notes({ store, backend }) {
    const owner = { groupId, userId: backend.add('Bea').uid }
    const create = (note: string) =>
      store.dispatch(CreateNote({ owner, info: { note, isCoachOnly: false } })).unwrap()
    const [first, second] = [await create('One'), await create('Two')]
    const load = () => store.dispatch(ListNotes(owner))
    await load()
    return {
      method: 'ListNotes',
      load,
      async change() {
        await store.dispatch(UpdateNote({ note: first, info: { ...first, note: 'First' } })).unwrap()
        await store.dispatch(DeleteNote({ note: second, page: 0 })).unwrap()
        await create('Three')
      },
      shown: (state) => [
        selectNotes(state, owner).map(({ note }) => note),
        selectNotesList(state, owner)?.totalCount,
      ],
    }
  },
  async events({ store }) {
    const start = now() + hour
    const practice = { id: -1, groupId, start, end: start + hour, media: [], mentions: [], timezone: 'UTC' }
    const create = async (title: string) => {
      const { entries } = await store.dispatch(CreateEvent({ info: { ...practice, title } })).unwrap()
      if (!entries[0]) throw new Error('There is no event')
      return entries[0]
    }
    const [first, second] = [await create('One'), await create('Two')]
    return {
      method: 'ListCalendarEvents',
      load: () => store.dispatch(ListCalendarEvents({ groupId, anchorDate: start })),
      async change() {
        const info = { ...practice, id: first.id, title: 'First' }
        await store.dispatch(UpdateEvent({ before: { entry: first }, info })).unwrap()
        await store.dispatch(DeleteCalendarEntry({ calendarId: second.id, reach: 'current' })).unwrap()
        await create('Three')
      },
      shown: (state) =>
        selectWeeks(state).flatMap(({ days }) =>
          days.flatMap(({ events }) => events.map(({ title }) => title)),
        ),
    }
  },
  async posts({ store }) {
    const create = (message: string) =>
      store.dispatch(CreateAnnouncement({ groupId, info: { ...newPost, message } })).unwrap()
    const [first, second] = [await create('One'), await create('Two')]
    return {
      method: 'GetGroupFeed',
      load: () => store.dispatch(GetFeed({ groupId })),
      async change() {
        const info = { ...newPost, message: 'First' }
        await store.dispatch(UpdateAnnouncement({ before: first, info })).unwrap()
        await store.dispatch(LikeAction({ id: first.id, type: 'announcement', like: true })).unwrap()
        await store.dispatch(sendComment({ announcementId: first.id, text: 'Good luck', mentions: [] }))
        await store.dispatch(DeleteAnnouncement({ announcementId: second.id })).unwrap()
        await create('Three')
      },
      shown: (state) =>
        selectFeedPosts(state)
          .map((id) => state.announcements.announcements[id])
          .map((post) => [post?.message, post?.liked, post?.likeCount, post?.commentCount]),
    }
  },
}

/** The gateway answers the next call of a method as things are then, but the answer arrives only when it may. */
function holdBack({ backend }: TestApp, method: string) {
  const { unary } = backend.transport
  const answer = { isGiven: false, arrive() {} }
  const arrival = new Promise<void>((resolve) => {
    answer.arrive = resolve
  })
  const spy = vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    if (call[0].name !== method) return unary(...call)
    spy.mockRestore()
    const given = await unary(...call)
    answer.isGiven = true
    await arrival
    return given
  })
  return answer
}

test.each(Object.entries(kinds))(
  'a late list of %s undoes nothing that was done meanwhile',
  async (_, kind) => {
    const app = await createTestApp()
    const { store } = app
    const { method, load, change, shown } = await kind(app)
    await load()
    const answer = holdBack(app, method)
    const loading = load()
    await waitUntil(() => answer.isGiven)
    await change()
    answer.arrive()
    await loading
    await settled(store)
    const late = shown(store.getState())
    await load()
    await settled(store)
    expect(late).toEqual(shown(store.getState()))
    expect(JSON.stringify(late)).toMatch('First')
  },
)

test('of two answers to the same question the one that was asked for later counts', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const load = () => store.dispatch(ListSquads({ groupId }))
  const answer = holdBack(app, 'ListSquads')
  const loading = load()
  await waitUntil(() => answer.isGiven)
  backend.tables.squads.put(1, create(SquadSchema, { id: 1, groupId, name: 'Novices' }))
  await load()
  answer.arrive()
  await loading
  expect(store.getState().squads.groupSquads[groupId]).toEqual([1])
})

test('a heart stays as it was tapped just before the feed was loaded', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const { id } = await store
    .dispatch(CreateAnnouncement({ groupId, info: { ...newPost, message: 'First' } }))
    .unwrap()
  const go = holdCalls(backend, 'CreateLike')
  const liking = store.dispatch(LikeAction({ id, type: 'announcement', like: true }))
  const answer = holdBack(app, 'GetGroupFeed')
  const loading = store.dispatch(GetFeed({ groupId }))
  await waitUntil(() => answer.isGiven)
  go()
  await liking
  answer.arrive()
  await loading
  expect(store.getState().announcements.announcements[id]).toMatchObject({ liked: true, likeCount: 1 })
})

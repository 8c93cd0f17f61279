import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test, vi } from 'vitest'
import { startMembership } from '../../../backend/joining'
import { notify } from '../../../backend/notify'
import { Announcement_Type, AnnouncementSchema } from '../../../protocol/gen/halvex/app/v3/announcements_pb'
import { Availability_Type } from '../../../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntrySchema } from '../../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Chat_Type, Chats } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { CommentSchema } from '../../../protocol/gen/halvex/app/v3/comments_pb'
import { Like_Type, Likes } from '../../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../../../protocol/gen/halvex/app/v3/messages_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { Report_Type, Reports } from '../../../protocol/gen/halvex/app/v3/reports_pb'
import { createTestApp, holdCalls, settled } from '../../testing/app'
import { newPost } from '../announcements/announcement'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { SetCurrentChat } from '../chats/chatsOperations'
import { selectCurrentChat, selectUnreadMessages } from '../chats/chatsSelectors'
import { emptyMessageInfo } from '../chats/message'
import { CreateMessage, GetMessages } from '../chats/messagesOperations'
import { selectThread } from '../chats/messagesSelectors'
import { CreateGroup } from '../groups/groupsOperations'
import { SetTab } from '../home/home'
import { UpdateUserSettings } from '../users/usersOperations'
import { incomingNotifications } from './incomingNotifications'
import { ReadNotifications } from './notificationsOperations'
import { selectUnreadCount } from './notificationsSelectors'
import type { OpenContext } from './openNotification'

type News = Parameters<typeof notify>[2]

const teamChat = 1
const rsvp: News = {
  type: Notification_Type.AVAILABILITY,
  body: 'Comes',
  data: {
    case: 'availability',
    value: { calendarId: 4, availabilityId: 1, type: Availability_Type.TO_BE_DETERMINED },
  },
}

interface Event {
  readonly notification?: Record<string, unknown>
  readonly isPush?: boolean
}

/** An app that hears at once of what the back end sends. */
async function listening(role?: Parameters<typeof createTestApp>[0]) {
  const app = await createTestApp(role)
  const { store, backend } = app
  const { tables } = backend
  const banners: string[] = []
  const opened: unknown[] = []
  const push = (async (route, args) =>
    void opened.push([route.name, args])) as OpenContext['navigate']['push']
  const refreshFeed = vi.fn()
  const listeners = incomingNotifications({
    store,
    dispatch: store.dispatch,
    navigate: { push, toFirstPage: async () => true },
    isHomeVisible: () => true,
    showBanner: ({ title, body }) => banners.push(`${title}: ${body}`),
    onOpen: () => {},
    refreshFeed,
  })
  const user = store.getState().auth.userId ?? 0
  const { firebaseUid } = tables.users.get(user) ?? {}
  const events: Event[] = []
  vi.spyOn(backend.events, 'send').mockImplementation((to, event) => {
    if (to === firebaseUid) events.push(event as Event)
  })
  const { uid: bo, token } = backend.add('Bo', 'COACH')
  tables.calendarEntries.put(4, create(CalendarEntrySchema, { id: 4, groupId: 1 }))

  /** Lets the app take what was sent to it, as it does from the stream. */
  async function hear() {
    let last: Event = {}
    for (let event = events.shift(); event; event = events.shift()) {
      const { notification, isPush } = event
      if (notification) last = event
      if (notification && isPush)
        listeners.onMessage({
          notification,
          alert: { title: String(notification.title), body: String(notification.body) },
        })
      if (notification?.type === 'message') listeners.onChatMessage(notification)
      if (!notification) listeners.onRead(event)
      await settled(store)
    }
    return last
  }
  return {
    ...app,
    user,
    listeners,
    banners,
    opened,
    refreshFeed,
    hear,
    unread: () => [selectUnreadMessages(store.getState()), selectUnreadCount(store.getState())?.total],
    said: () => selectThread(store.getState(), teamChat).map(({ text }) => text),
    chats: createClient(Chats, backend.transport),
    messages: createClient(Messages, backend.transport),
    /** Adds a post of Bo's. */
    post(id: number): News {
      const createdAt = timestampFromMs(Date.now())
      const written = { id, groupId: 1, uid: bo, type: Announcement_Type.PLAIN, createdAt }
      tables.announcements.put(id, create(AnnouncementSchema, written))
      return { type: Notification_Type.POST, body: 'Hi', data: { case: 'post', value: { postId: id } } }
    },
    asBo: { headers: { authorization: `Bearer ${token}` } },
    async tell(news: News, uid = user) {
      notify(backend, [uid], { groupId: 1, senderId: bo, ...news })
      await Promise.resolve()
      return hear()
    },
  }
}

test('an open chat has every message, whichever tab shows; what is in sight is read', async () => {
  const { backend, store, hear, banners, unread, said, messages, asBo } = await listening()
  const say = async (text: string) => {
    await messages.createMessage({ chatId: teamChat, text }, asBo)
    await hear()
  }
  store.dispatch(SetCurrentChat({ chatId: teamChat }))
  await store.dispatch(GetMessages({ chatId: teamChat })).unwrap()
  await say('Race day!')
  expect([banners, unread(), said()]).toEqual([['Bo: Race day!'], [1, 1], ['Race day!']])
  store.dispatch(SetTab('chats'))
  await settled(store)
  await say('At six')
  expect([banners.length, unread(), said()]).toEqual([1, [0, 0], ['Race day!', 'At six']])

  const info = { ...emptyMessageInfo, chatId: teamChat, text: 'I am in' }
  const { id } = await store.dispatch(CreateMessage({ submissionId: 'a', info })).unwrap()
  await createClient(Likes, backend.transport).createLike({ parentId: id, type: Like_Type.MESSAGE }, asBo)
  await hear()
  expect(selectThread(store.getState(), teamChat).at(-1)).toMatchObject({ id, likeCount: 1 })
})

test('what comes in while a chat is being marked as read stays unread', async () => {
  const { backend, store, hear, unread, messages, asBo } = await listening()
  const say = (text: string) => messages.createMessage({ chatId: teamChat, text }, asBo)
  await say('At six?')
  await hear()
  const go = holdCalls(backend, 'ReadNotifications')
  const read = { groupId: 1, type: 'message', chatId: teamChat, until: Date.now() } as const
  const reading = [ReadNotifications(read), ReadNotifications(read)].map((call) => store.dispatch(call))
  await new Promise((resolve) => setTimeout(resolve, 2))
  await say('Practice cancelled')
  const heard = hear()
  go()
  await Promise.all([heard, ...reading])
  await settled(store)
  expect(unread()).toEqual([1, 1])
})

test('nothing that can’t be read any more stays unread', async () => {
  const { backend, store, hear, unread, user, chats, messages, asBo } = await listening('ATHLETE')
  const users = [user, backend.add('Cy').uid, backend.add('Di').uid]
  const { id: chatId } = await chats.createChat({ type: Chat_Type.USER, groupId: 1, users }, asBo)
  await hear()
  await messages.createMessage({ chatId, text: 'Psst' }, asBo)
  const { id } = await messages.createMessage({ chatId: teamChat, text: 'Oops' }, asBo)
  await hear()
  expect(unread()).toEqual([3, 3])
  await messages.removeMessage({ id }, asBo)
  await hear()
  expect(unread()).toEqual([2, 2])
  store.dispatch(SetCurrentChat({ chatId: chatId ?? 0 }))
  await chats.removeUserFromChat({ chatId, uids: [user] }, asBo)
  await hear()
  expect([unread(), selectCurrentChat(store.getState())]).toEqual([[0, 0], undefined])
})

test('a post refreshes the feed, and is read at once by whoever looks at it', async () => {
  const { store, post, tell, banners, unread, refreshFeed } = await listening()
  await tell(post(1))
  expect([banners, unread()]).toEqual([[], [0, 0]])
  store.dispatch(SetTab('calendar'))
  await tell(post(2))
  expect([banners.length, unread(), refreshFeed.mock.calls.length]).toEqual([1, [0, 1], 2])

  // Who looks at the feed of another team hasn't seen it.
  store.dispatch(SetTab('feed'))
  await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  await settled(store)
  await tell(post(3))
  expect([banners.length, store.getState().notifications.groupsUnreadCount[1]?.posts]).toEqual([2, 2])
})

test('what is for somebody else, or can’t be read, is dropped', async () => {
  const { tell, listeners, banners, unread } = await listening()
  const { notification } = await tell(rsvp)
  listeners.onMessage({ notification: { ...notification, id: 99, uid: 99 }, alert: { title: 'For Cy' } })
  for (const broken of [undefined, {}, { ...notification, type: 'Like' }, { ...notification, data: {} }])
    listeners.onMessage({ notification: broken, alert: { title: 'Broken' } })
  expect([banners.length, unread()]).toEqual([1, [0, 1]])
})

test('a tapped notification opens what it is about, and is read', async () => {
  const { store, backend, user, tell, hear, listeners, opened, unread, messages, asBo } = await listening()
  const { id: announcementId } = await store
    .dispatch(CreateAnnouncement({ info: { ...newPost, message: 'Race day' }, groupId: 1 }))
    .unwrap()
  const comment = create(CommentSchema, { id: 7, announcementId, uid: user })
  backend.tables.comments.put(7, comment)
  const open = async ({ notification }: Event) => {
    await listeners.onOpened({ notification })
    await settled(store)
    await hear()
  }

  const data = { case: 'comment', value: { announcementId, commentId: 7 } } as const
  await open(await tell({ type: Notification_Type.COMMENT, body: 'Nice', data }))
  await createClient(Likes, backend.transport).createLike({ parentId: 7, type: Like_Type.COMMENT }, asBo)
  await open(await hear())
  const gone = { case: 'comment', value: { announcementId: 99, commentId: 7 } } as const
  await open(await tell({ type: Notification_Type.COMMENT, body: 'Gone', data: gone }))
  await messages.createMessage({ chatId: teamChat, text: 'Come!' }, asBo)
  await open(await hear())
  const page = ['PostAndCommentsRoute', { announcementId, commentId: 7 }]
  expect(opened).toEqual([page, page])
  expect(selectCurrentChat(store.getState())).toBe(teamChat)
  expect(store.getState().home.tab).toBe('chats')
  expect(unread()).toEqual([0, 0])
})

test('a coach who isn’t in the chat of a reported message reads in the list what was said', async () => {
  const { backend, hear, listeners, opened, chats, messages, asBo } = await listening()
  const [cy, di] = [backend.add('Cy'), backend.add('Di')]
  const group = { type: Chat_Type.USER, groupId: 1, users: [cy.uid, di.uid] }
  const { id: chatId } = await chats.createChat(group, asBo)
  const { id: reportedId } = await messages.createMessage({ chatId, text: 'You are slow' }, asBo)
  const asCy = { headers: { authorization: `Bearer ${cy.token}` } }
  const reports = createClient(Reports, backend.transport)
  await reports.createReport({ type: Report_Type.MESSAGE, reportedId, reason: 'Mean' }, asCy)
  await listeners.onOpened({ notification: (await hear()).notification })
  expect(opened).toEqual([['NotificationsRoute', undefined]])
})

test('a mute silences all but coaches, and each switch only what it names', async () => {
  const { store, backend, post, tell, user } = await listening()
  const { tables } = backend
  const [cy, di] = [backend.add('Cy').uid, backend.add('Di', 'COACH').uid]
  // Who coaches elsewhere is none here.
  startMembership(tables, { uid: cy, parentId: 2, type: Membership_Type.GROUP, role: MembershipRole.COACH })
  const comment = (id: number, fields: Partial<Parameters<typeof tables.comments.put>[1]>): News => {
    tables.comments.put(id, { ...create(CommentSchema, { id, announcementId: 2, uid: cy }), ...fields })
    const value = { commentId: id, announcementId: 2, mentions: fields.mentions ?? [] }
    return { type: Notification_Type.COMMENT, body: 'Nice', data: { case: 'comment', value } }
  }
  comment(5, { uid: user })
  const news = {
    post: post(2),
    rsvp,
    mention: comment(6, { mentions: [user] }),
    reply: comment(7, { replyTo: 5 }),
    other: comment(8, {}),
  }
  const silent = async (senderId: number) => {
    const names: string[] = []
    for (const [name, one] of Object.entries(news))
      if (!(await tell({ ...one, senderId })).isPush) names.push(name)
    return names
  }
  const change = (...change: Parameters<typeof UpdateUserSettings>) =>
    store.dispatch(UpdateUserSettings(...change)).unwrap()

  expect([await silent(cy), await silent(di)]).toEqual([[], []])
  await change({ type: 'chainComments', notify: false })
  expect([await silent(cy), await silent(di)]).toEqual([['other'], []])
  await change({ type: 'posts', notify: false })
  expect([await silent(cy), await silent(di)]).toEqual([['post', 'other'], []])
  await change({ type: 'all', status: 'mute', muteType: 'oneDay' })
  expect([await silent(cy), await silent(di)]).toEqual([Object.keys(news), []])
  await change({ type: 'schedule', notify: false })
  expect(await silent(di)).toEqual(['rsvp'])
})

import { expect, test, vi } from 'vitest'
import { notify } from '../../../backend/notify'
import { Availability_Type } from '../../../protocol/gen/halvex/app/v3/availabilities_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { createTestApp, settled } from '../../testing/app'
import { newPost } from '../announcements/announcement'
import { CreateAnnouncement } from '../announcements/announcementsOperations'
import { GetChats, SetCurrentChat } from '../chats/chatsOperations'
import { selectCurrentChat } from '../chats/chatsSelectors'
import { SetTab } from '../home/home'
import { UpdateUserSettings } from '../users/usersOperations'
import { incomingNotifications } from './incomingNotifications'
import { selectUnreadCount } from './notificationsSelectors'
import type { OpenContext } from './openNotification'

type News = Parameters<typeof notify>[2]

const message: News = {
  type: Notification_Type.MESSAGE,
  title: 'Bo',
  body: 'Race day!',
  data: { case: 'message', value: { messageId: 5, chatId: 3 } },
}
const post: News = { type: Notification_Type.POST, title: 'Bo', data: { case: 'post', value: { postId: 2 } } }
const answer: News = {
  type: Notification_Type.AVAILABILITY,
  title: 'Bo comes',
  data: {
    case: 'availability',
    value: { calendarId: 4, availabilityId: 1, type: Availability_Type.TO_BE_DETERMINED },
  },
}

/** An app that hears at once of what the back end sends. */
async function listening() {
  const app = await createTestApp()
  const { store, backend } = app
  const banners: string[] = []
  const opened: unknown[] = []
  const push = (async (route, args) =>
    void opened.push([route.name, args])) as OpenContext['navigate']['push']
  const refreshFeed = vi.fn()
  const listeners = incomingNotifications({
    store,
    dispatch: store.dispatch,
    navigate: { push, popUntil: () => {} },
    isHomeVisible: () => true,
    showBanner: ({ title, body }) => banners.push(`${title}: ${body}`),
    onOpen: () => {},
    refreshFeed,
  })
  const events: { notification: Record<string, unknown>; isPush: boolean }[] = []
  vi.spyOn(backend.events, 'send').mockImplementation((_, event) => events.push(event as (typeof events)[0]))
  const bo = backend.add('Bo').uid
  const user = store.getState().auth.userId ?? 0
  return {
    ...app,
    listeners,
    banners,
    opened,
    refreshFeed,
    unread: () => selectUnreadCount(store.getState()),
    async hear(news: News, uid = user) {
      notify(backend, [uid], { groupId: 1, senderId: bo, ...news })
      await Promise.resolve()
      const event = events.pop()
      if (!event) throw new Error('Nothing was sent')
      const { notification, isPush } = event
      const alert = { title: String(notification.title), body: String(notification.body) }
      if (isPush) listeners.onMessage({ notification, alert })
      if (notification.type === 'message') listeners.onChatMessage(notification)
      await settled(store)
      return { notification, isPush }
    },
  }
}

test('a message shows a banner and counts as unread, unless its chat is open', async () => {
  const { store, hear, banners, unread } = await listening()
  await hear(message)
  expect([banners, unread()?.messages]).toEqual([['Bo: Race day!'], 1])
  store.dispatch(SetTab('chats'))
  store.dispatch(SetCurrentChat({ chatId: 3 }))
  await hear(message)
  expect([banners.length, unread()?.messages]).toEqual([1, 1])
})

test('a post refreshes the feed, and is read at once by whoever looks at it', async () => {
  const { store, hear, banners, unread, refreshFeed } = await listening()
  await hear(post)
  expect([banners, unread()?.total]).toEqual([[], 0])
  store.dispatch(SetTab('calendar'))
  await hear(post)
  expect([banners.length, unread()?.posts, refreshFeed.mock.calls.length]).toEqual([1, 1, 2])
})

test('what is for somebody else, or can’t be read, is dropped', async () => {
  const { backend, hear, listeners, banners, unread } = await listening()
  await hear(answer)
  const { notification } = await hear(answer, backend.add('Cy').uid)
  for (const broken of [undefined, {}, { ...notification, type: 'Like' }, { ...notification, data: {} }])
    listeners.onMessage({ notification: broken, alert: { title: 'Broken' } })
  expect([banners.length, unread()?.total]).toEqual([1, 1])
})

test('a tapped notification opens what it is about, and is read', async () => {
  const { store, hear, listeners, opened, unread } = await listening()
  const { id: announcementId } = await store
    .dispatch(CreateAnnouncement({ info: { ...newPost, message: 'Race day' }, groupId: 1 }))
    .unwrap()
  const [chat] = (await store.dispatch(GetChats()).unwrap()).chats
  const open = async (data: News['data'], type = Notification_Type.COMMENT) => {
    await listeners.onOpened(await hear({ type, data }))
    await settled(store)
  }

  await open({ case: 'comment', value: { announcementId, commentId: 7 } })
  await open({ case: 'comment', value: { announcementId: 99, commentId: 7 } })
  await open({ case: 'message', value: { chatId: chat?.id, messageId: 8 } }, Notification_Type.MESSAGE)
  expect(opened).toEqual([['PostAndCommentsRoute', { announcementId, commentId: 7 }]])
  expect(selectCurrentChat(store.getState())).toBe(chat?.id)
  expect(store.getState().home.tab).toBe('chats')
  expect(unread()?.total).toBe(0)
})

test('a mute silences all but coaches; a muted kind only itself', async () => {
  const { store, backend, hear } = await listening()
  const senderId = backend.add('Di', 'COACH').uid
  const rings = async (news: News) => (await hear(news)).isPush
  await store.dispatch(UpdateUserSettings({ type: 'chat', notify: false })).unwrap()
  expect([await rings(message), await rings({ ...message, senderId }), await rings(answer)]).toEqual([
    false,
    true,
    true,
  ])
  await store.dispatch(UpdateUserSettings({ type: 'all', status: 'mute', muteType: 'oneDay' })).unwrap()
  expect([await rings(answer), await rings(post), await rings({ ...answer, senderId })]).toEqual([
    false,
    false,
    true,
  ])
})

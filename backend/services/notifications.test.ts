import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test, vi } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Chat_Type, Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { Like_Type, Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type, MembershipRole, Memberships } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { NotificationTokens } from '../../protocol/gen/halvex/app/v3/notification_tokens_pb'
import {
  Notification_Type,
  NotificationSchema,
  Notifications,
} from '../../protocol/gen/halvex/app/v3/notifications_pb'
import { now, setNow } from '../../src/lib/now'
import { createTestBackend } from '../../src/testing/backend'
import { startMembership } from '../joining'
import { notify } from '../notify'
import { takeOver } from '../olderStores'

const { MESSAGE, USER } = Notification_Type

afterEach(() => setNow())

async function start() {
  const backend = await createTestBackend()
  const [chats, messages, notifications] = [
    createClient(Chats, backend.transport),
    createClient(Messages, backend.transport),
    createClient(Notifications, backend.transport),
  ]
  const person = (...person: Parameters<typeof backend.add>) => {
    const { uid, token } = backend.add(...person)
    return { uid, headers: { authorization: `Bearer ${token}` } }
  }
  type Person = ReturnType<typeof person>
  const cas = person('Cas', 'COACH')
  const teamChat = (await chats.listChats({ groupId: 1 }, cas)).chats[0]?.id
  return {
    backend,
    chats,
    messages,
    notifications,
    person,
    cas,
    teamChat,
    say: (by: Person, text: string, chatId = teamChat) => messages.createMessage({ chatId, text }, by),
    /** The number of unread things by chat, and in the whole team. */
    async unread(by: Person) {
      const { items } = await notifications.getUnreadNotificationsCounters({}, by)
      const { chats: own } = await chats.listChats({ groupId: 1 }, by)
      return [...own.map(({ unreadNotificationsCount }) => unreadNotificationsCount), items[0]?.messages]
    },
    read: (by: Person, chatId = teamChat) =>
      notifications.readNotifications({ groupId: 1, type: MESSAGE, chatId }, by),
  }
}

test('what counts as unread is what others wrote since, as long as it can be read', async () => {
  const { cas, person, say, read, unread, chats, messages, notifications, backend } = await start()
  await say(cas, 'Before Ann came')
  setNow(now() + 1)
  const [ann, bo, cy] = [person('Ann'), person('Bo'), person('Cy')]
  expect(await unread(ann)).toEqual([0, 0])

  const first = await say(cas, 'One')
  const second = await say(bo, 'Two')
  await say(ann, 'Mine')
  expect([await unread(ann), await unread(bo)]).toEqual([
    [2, 2],
    [2, 2],
  ])
  await messages.removeMessage({ id: second.id }, bo)
  expect(await unread(ann)).toEqual([1, 1])
  await read(ann)
  await say(cas, 'Three')
  expect(await unread(ann)).toEqual([1, 1])

  // Older apps read a message by the number of its notification, which they got with the push.
  await notifications.updateNotification({ id: -2 * (first.id ?? 0) - 1, read: true }, bo)
  expect(await unread(bo)).toEqual([2, 2])
  await read(bo)
  await notifications.updateNotification({ id: -2 * (first.id ?? 0) - 1, read: true }, bo)
  expect(await unread(bo)).toEqual([0, 0])

  const users = [ann.uid, bo.uid, cy.uid]
  const { id } = await chats.createChat({ type: Chat_Type.USER, groupId: 1, users }, cas)
  await say(cas, 'Only you four', id)
  const { id: parentId } = await say(ann, 'Fine', id)
  await createClient(Likes, backend.transport).createLike({ parentId, type: Like_Type.MESSAGE }, bo)
  const listed = async () => (await notifications.listNotifications({ uid: ann.uid }, ann)).items.length
  expect([await unread(ann), await listed()]).toEqual([[1, 2, 3], 1])
  await chats.removeUserFromChat({ chatId: id, uids: [ann.uid] }, cas)
  expect([await unread(ann), await listed()]).toEqual([[1, 1], 0])
  await chats.addUserToChat({ chatId: id, uids: [ann.uid] }, cas)
  expect(await unread(ann)).toEqual([1, 1, 2])

  const memberships = createClient(Memberships, backend.transport)
  const membership = backend.tables.memberships.by('uid', ann.uid)[0]
  // Whoever becomes a captain finds what captains said before, and none of it new.
  const captains = (await chats.listChats({ groupId: 1 }, cas)).chats.find(({ roles }) => roles.length > 2)
  await say(cas, 'Who is to be captain?', captains?.id)
  setNow(now() + 1)
  const toCaptain = { role: MembershipRole.CAPTAIN, updateMask: { paths: ['role'] } }
  await memberships.updateMembership({ id: membership?.id, ...toCaptain }, cas)
  expect(await unread(ann)).toEqual([1, 0, 1, 2])

  await memberships.endMembership({ id: membership?.id }, cas)
  expect((await notifications.getUnreadNotificationsCounters({}, ann)).items).toEqual([])
  await say(cas, 'Without Ann')
  setNow(now() + 1)
  const type = Membership_Type.GROUP
  startMembership(backend.tables, { uid: ann.uid, parentId: 1, type, role: MembershipRole.ATHLETE })
  expect(await unread(ann)).toEqual([0, 0])
})

test('a store of before keeps what somebody hasn’t read yet', async () => {
  const { backend, cas, person, say, unread, teamChat } = await start()
  const [ann, bo] = [person('Ann'), person('Bo')]
  const { notifications } = backend.tables
  for (const text of ['One', 'Two', 'Three']) {
    const { id: messageId } = await say(cas, text)
    for (const { uid } of [ann, bo]) {
      const id = notifications.nextId()
      const data = { case: 'message', value: { messageId, chatId: teamChat } } as const
      const read = uid === bo.uid || text === 'One'
      notifications.put(id, create(NotificationSchema, { id, uid, groupId: 1, type: MESSAGE, read, data }))
    }
  }
  takeOver(backend)
  expect([await unread(ann), await unread(bo), notifications.all()]).toEqual([[2, 2], [0, 0], []])
})

test('news of a team reaches its members alone, and a push that fails costs only itself', async () => {
  const { backend, cas, person, notifications } = await start()
  const [ann, bo] = [person('Ann'), person('Bo')]
  const membership = backend.tables.memberships.by('uid', bo.uid)[0]
  await createClient(Memberships, backend.transport).endMembership({ id: membership?.id }, cas)
  const error = vi.spyOn(console, 'error').mockImplementation(() => {})
  const send = vi.spyOn(backend.events, 'send').mockImplementation(() => {
    throw new Error('The connection is gone')
  })
  notify(backend, [bo.uid, ann.uid, cas.uid], {
    type: USER,
    groupId: 1,
    senderId: cas.uid,
    body: 'x'.repeat(5000),
    data: { case: 'user', value: { userId: ann.uid } },
  })
  await Promise.resolve()
  expect(error).toHaveBeenCalledOnce()
  expect(send.mock.calls.map(([firebaseUid]) => firebaseUid)).toEqual(['identity of Ann'])
  const listed = async ({ uid, headers }: typeof ann) =>
    (await notifications.listNotifications({ uid, groupId: 1 }, { headers })).items.map(
      ({ body }) => body?.length,
    )
  expect([await listed(ann), await listed(bo), await listed(cas)]).toEqual([[1001], [], []])
})

test('what came after the last thing that somebody has seen stays unread, however late that is told', async () => {
  const { backend, cas, person, say, unread, notifications, teamChat: chatId } = await start()
  const ann = person('Ann')
  const tell = () =>
    notify(backend, [ann.uid], { type: USER, groupId: 1, body: 'Hi', data: { case: 'user', value: {} } })
  const { createdAt: until } = await say(cas, 'At six?')
  tell()
  setNow(now() + 1000)
  await say(cas, 'Practice cancelled')
  tell()
  await notifications.readNotifications({ groupId: 1, type: MESSAGE, chatId, until }, ann)
  expect(await unread(ann)).toEqual([1, 1])
  const left = await notifications.readNotifications(
    { groupId: 1, type: USER, until: timestampFromMs(now() - 500) },
    ann,
  )
  expect(left).toMatchObject({ total: 2, messages: 1 })
})

test('whoever becomes a supporter keeps what they were told of chats, but not of posts and reports, which they see no more', async () => {
  const { backend, cas, person, say, notifications } = await start()
  const ann = person('Ann', 'COACH')
  const [posts, likes, memberships] = [
    createClient(Announcements, backend.transport),
    createClient(Likes, backend.transport),
    createClient(Memberships, backend.transport),
  ]
  const content = { case: 'plain', value: {} } as const
  await posts.createAnnouncement({ groupId: 1, message: 'Sunday?', mentions: [ann.uid], content }, cas)
  const { id: postId } = await posts.createAnnouncement({ groupId: 1, message: 'Six?', content }, ann)
  await likes.createLike({ parentId: postId }, cas)
  const { id: messageId } = await say(ann, 'Fine')
  await likes.createLike({ parentId: messageId, type: Like_Type.MESSAGE }, cas)
  const told = async () =>
    (await notifications.listNotifications({ uid: ann.uid }, ann)).items.map(({ body }) => body)
  const { REPORT } = Notification_Type
  notify(backend, [ann.uid], { type: REPORT, groupId: 1, body: 'Rude', data: { case: 'report', value: {} } })
  expect(await told()).toEqual(['Rude', 'Liked your message', 'Liked your post', 'Mentioned you in a post'])

  const { membership } = await memberships.searchMembership({ parentId: 1, userId: ann.uid }, cas)
  const change = { role: MembershipRole.SUPPORTER, updateMask: { paths: ['role'] } }
  await memberships.updateMembership({ id: membership?.id, ...change }, cas)
  expect(await told()).toEqual(['Changed your role in Rowing', 'Liked your message'])
})

test('a push names nobody who isn’t in the chat, and whoever is mentioned only later hears of it', async () => {
  const { backend, cas, person, chats, messages } = await start()
  const [ann, bo, cy, di] = [person('Ann'), person('Bo'), person('Cy'), person('Di')]
  const { id: chatId } = await chats.createChat(
    { type: Chat_Type.USER, groupId: 1, users: [ann.uid, bo.uid] },
    cas,
  )
  await Promise.resolve()
  const pushes: unknown[] = []
  vi.spyOn(backend.events, 'send').mockImplementation((to, event) => {
    const { isPush, notification } = event as { isPush?: boolean; notification?: { body: string } }
    if (isPush) pushes.push([to, notification?.body])
  })
  const written = { text: 'Ask \\{0} or \\{1}', mentions: [bo.uid, cy.uid] }
  const { id } = await messages.createMessage({ chatId, ...written }, cas)
  const both = ['identity of Ann', 'identity of Bo'].map((to) => [to, 'Ask @Bo or'])
  expect(pushes.splice(0)).toEqual(both)

  const text = 'Ask \\{0} or \\{1} or \\{2}'
  const change = {
    id,
    text,
    addMentions: [bo.uid, cy.uid, ann.uid, di.uid],
    updateMask: { paths: ['text', 'mentions'] },
  }
  await messages.updateMessage(change, cas)
  expect(pushes).toEqual([['identity of Ann', 'Ask @Bo or  or @Ann']])
})

test('a device rings for nobody but whoever signed in on it last', async () => {
  const { backend, cas, person } = await start()
  const tokens = createClient(NotificationTokens, backend.transport)
  const ben = person('Ben')
  for (const one of [cas, ben]) await tokens.createNotificationToken({ token: 'phone' }, one)
  expect(backend.tables.notificationTokens.all()).toMatchObject([{ uid: ben.uid }])
})

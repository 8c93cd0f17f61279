import { create } from '@bufbuild/protobuf'
import { expect, test, vi } from 'vitest'
import { addMessage } from '../../../backend/chats'
import { startMembership } from '../../../backend/joining'
import { notify } from '../../../backend/notify'
import { addAnnouncement } from '../../../backend/services/announcements'
import { CommentSchema } from '../../../protocol/gen/halvex/app/v3/comments_pb'
import { Like_Type, LikeSchema } from '../../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { now } from '../../lib/now'
import { unreachable } from '../../lib/unreachable'
import { loadPostponed } from '../../store/postponed'
import { createTestApp, settled } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { SignOut } from '../auth/authOperations'
import { selectUnreadMessages } from '../chats/chatsSelectors'
import { CreateGroup } from '../groups/groupsOperations'
import { selectSelectedGroup } from '../groups/groupsSelectors'
import { selectRole } from '../memberships/membershipsSelectors'
import {
  catchUp,
  GetUnreadNotificationCount,
  ListNotifications,
  ListNotificationsMore,
  ReadNotifications,
  UpdateNotification,
} from './notificationsOperations'
import {
  hasMoreNotifications,
  hasUnreadNotifications,
  selectGroupedNotifications,
  selectNotifications,
  selectUnreadCount,
  selectUnreadNotifications,
} from './notificationsSelectors'

async function start() {
  const app = await createTestApp()
  const { backend, store } = app
  const { uid: senderId } = backend.add('Bo')
  const told = (about: Parameters<typeof notify>[2], uid = store.getState().auth.userId ?? 0) =>
    notify(backend, [uid], { groupId: 1, senderId, ...about })
  return {
    ...app,
    told,
    senderId,
    message: (chatId: number) => addMessage(backend.tables, { chatId, uid: senderId, text: 'Hi' }),
    comment(title: string) {
      backend.tables.comments.put(1, create(CommentSchema, { id: 1 }))
      told({ type: Notification_Type.COMMENT, title, data: { case: 'comment', value: { commentId: 1 } } })
    },
    like(parentId: number) {
      const likeId = backend.tables.likes.nextId()
      backend.tables.likes.put(likeId, create(LikeSchema, { id: likeId, parentId }))
      told({
        type: Notification_Type.LIKE,
        title: `Like of ${parentId}`,
        parentId,
        data: { case: 'like', value: { likeId, parentId, type: Like_Type.ANNOUNCEMENT } },
      })
    },
  }
}

test('the list goes on page by page, unread first, and the counters follow what is read', async () => {
  const { store, backend, comment, like, message, senderId } = await start()
  for (let number = 1; number <= 21; number++) comment(`Comment ${number}`)
  like(7)
  message(1)
  addAnnouncement(backend.tables, { uid: senderId, groupId: 1 })
  const titles = () => selectNotifications(store.getState()).map(({ title }) => title)
  const bell = () => selectUnreadNotifications(store.getState())

  await store.dispatch(GetUnreadNotificationCount()).unwrap()
  expect(selectUnreadCount(store.getState())).toEqual({ groupId: 1, total: 24, messages: 1, posts: 1 })
  await store.dispatch(ListNotifications({ refresh: true })).unwrap()
  expect([titles().length, titles()[0], hasMoreNotifications(store.getState())]).toEqual([
    20,
    'Like of 7',
    true,
  ])
  await store.dispatch(ListNotificationsMore({ refresh: false })).unwrap()
  expect([titles().length, titles().at(-1), hasMoreNotifications(store.getState())]).toEqual([
    22,
    'Comment 1',
    false,
  ])

  const [first] = selectNotifications(store.getState())
  for (const _ of ['once', 'again']) await store.dispatch(UpdateNotification({ id: first?.id ?? 0 })).unwrap()
  expect([bell(), titles().at(-1)]).toEqual([21, 'Like of 7'])
  expect(selectGroupedNotifications(store.getState(), now()).map(({ name }) => name)).toEqual(['Today'])

  await store.dispatch(ReadNotifications({ groupId: 1, excludedTypes: ['message', 'post'] })).unwrap()
  expect(selectUnreadCount(store.getState())).toMatchObject({ total: 2, messages: 1 })
  expect(selectNotifications(store.getState()).every(({ read }) => read)).toBe(true)
})

test('reading one chat, or the likes of one post, leaves everything else unread', async () => {
  const { store, comment, like, message } = await start()
  comment('Nice')
  like(7)
  like(8)
  message(1)
  message(2)
  await store.dispatch(ListNotifications({ refresh: true })).unwrap()
  await store.dispatch(ReadNotifications({ groupId: 1, type: 'message', chatId: 1 })).unwrap()
  expect(selectUnreadCount(store.getState())).toMatchObject({ total: 4, messages: 1 })
  await store
    .dispatch(ReadNotifications({ groupId: 1, type: 'like', parentId: 7, likeType: 'announcement' }))
    .unwrap()
  const unread = selectNotifications(store.getState()).filter(({ read }) => !read)
  expect(unread.map(({ title }) => title)).toEqual(['Like of 8', 'Nice'])
  expect(hasUnreadNotifications(store.getState())).toBe(false)
})

test('all that was read while the gateway was away is marked as read once it is back, and nothing that came since', async () => {
  const { store, backend, like, message } = await start()
  for (const post of [7, 8, 9]) like(post)
  message(1)
  const until = now()
  const away = vi.spyOn(backend.transport, 'unary').mockRejectedValue(unreachable())
  const seen = [{ type: 'message', chatId: 1, until } as const]
  const liked = [7, 8].map((parentId) => ({ type: 'like', parentId }) as const)
  await Promise.all(
    [...seen, ...liked].map((which) => store.dispatch(ReadNotifications({ groupId: 1, ...which }))),
  )
  away.mockRestore()
  await new Promise((resolve) => setTimeout(resolve, 2))
  message(1)
  store.dispatch(loadPostponed())
  await settled(store)
  expect(selectUnreadCount(store.getState())).toMatchObject({ total: 2, messages: 1 })
  await waitFor(() => expect(selectUnreadMessages(store.getState())).toBe(1))
})

test('the number on the app’s icon follows what is unread, and goes when the user signs out', async () => {
  const { store, backend, comment, told } = await start()
  const setAppBadge = vi.fn()
  vi.stubGlobal('navigator', { setAppBadge })
  comment('Nice')
  await store.dispatch(GetUnreadNotificationCount()).unwrap()
  await waitFor(() => expect(setAppBadge).toHaveBeenLastCalledWith(1))
  const { id: groupId } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  const { uid } = backend.add('Cy')
  startMembership(backend.tables, {
    uid,
    parentId: groupId,
    type: Membership_Type.GROUP,
    role: MembershipRole.COACH,
  })
  told({ type: Notification_Type.USER, groupId, senderId: uid, body: 'Changed your role' })
  await store.dispatch(GetUnreadNotificationCount()).unwrap()
  await waitFor(() => expect(setAppBadge).toHaveBeenLastCalledWith(2))
  await store.dispatch(SignOut()).unwrap()
  await waitFor(() => expect(setAppBadge).toHaveBeenLastCalledWith(0))
  vi.unstubAllGlobals()
})

test('whoever returns has the role and the team’s name that were given meanwhile', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const { groups, memberships } = backend.tables
  const [team] = groups.all()
  const [own] = memberships.all()
  if (!team || !own) throw new Error('The test team has its first member')
  groups.put(team.id ?? 0, { ...team, name: 'Harbour' })
  memberships.put(own.id ?? 0, { ...own, role: MembershipRole.CAPTAIN })
  store.dispatch(catchUp())
  await settled(store)
  expect([selectSelectedGroup(store.getState())?.name, selectRole(store.getState())]).toEqual([
    'Harbour',
    'captain',
  ])
})

test('nobody reads what is for somebody else', async () => {
  const { store, backend, told } = await start()
  const { uid } = backend.add('Cy')
  told({ type: Notification_Type.NOTE, data: { case: 'note', value: { noteId: 1 } } }, uid)
  const id = backend.tables.notifications.all().find((notification) => notification.uid === uid)?.id ?? 0
  await expect(store.dispatch(UpdateNotification({ id })).unwrap()).rejects.toMatchObject({
    code: 'notFound',
  })
  await settled(store)
  expect(backend.tables.notifications.get(id)?.read).toBe(false)
})

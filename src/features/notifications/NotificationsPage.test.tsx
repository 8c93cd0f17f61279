// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { act, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test } from 'vitest'
import { addMessage } from '../../../backend/chats'
import { notify } from '../../../backend/notify'
import { CommentSchema } from '../../../protocol/gen/halvex/app/v3/comments_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { now, setNow } from '../../lib/now'
import { minute } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { waitFor } from '../../testing/waiting'
import { NotificationsRoute } from './notificationsRoutes'
import { selectUnreadCount } from './notificationsSelectors'
import './NotificationsPage' // Loaded before the test's time counts.

afterEach(() => setNow())

/** The page of somebody who was told of two comments and a message. */
async function open() {
  const app = await createTestApp()
  const { store, backend } = app
  const [uid, senderId] = [store.getState().auth.userId ?? 0, backend.add('Bo').uid]
  for (const commentId of [1, 2]) {
    backend.tables.comments.put(commentId, create(CommentSchema, { id: commentId }))
    const data = { case: 'comment', value: { commentId, announcementId: 1 } } as const
    const told = { groupId: 1, senderId, title: 'Bo', body: 'Said hi' }
    notify(backend, [uid], { ...told, type: Notification_Type.COMMENT, data })
  }
  addMessage(backend.tables, { chatId: 1, uid: senderId, text: 'Race day!' })
  const navigation = await drawApp(app)
  await app.pages.of(NotificationsRoute).load()
  await act(async () => void navigation.push(NotificationsRoute))
  await screen.findByRole('heading', { name: 'Today' })
  expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(2)
  return app
}

test('one notification is read by itself, and all but messages when the page is left', async () => {
  const { store } = await open()
  expect(screen.queryByText(/race day/i)).toBeNull()

  await userEvent.click(screen.getAllByRole('button', { name: 'Mark as read' })[0] as HTMLElement)
  await waitFor(() => expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(1))
  await userEvent.click(screen.getByRole('button', { name: 'Back' }))
  await act(() => settled(store))
  expect(selectUnreadCount(store.getState())).toMatchObject({ total: 1, messages: 1 })
})

test('one that was read already goes when it is pressed after what it told of was deleted', async () => {
  const { store, backend } = await open()
  await userEvent.click(screen.getAllByRole('button', { name: 'Mark as read' })[0] as HTMLElement)
  await waitFor(() => expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(1))
  await act(() => settled(store))
  const rows = () => screen.getAllByRole('button', { name: /said hi/i })
  const read = backend.tables.notifications.all().find((notification) => notification.read)
  backend.tables.notifications.delete(read?.id ?? 0)
  expect(rows()).toHaveLength(2)
  await userEvent.click(rows()[1] as HTMLElement)
  await waitFor(() => expect(rows()).toHaveLength(1))
})

test('what was taken back meanwhile is neither counted nor listed after a return to the app', async () => {
  const { store, backend } = await open()
  await act(() => settled(store))
  backend.tables.comments.delete(2)
  setNow(now() + minute)
  document.dispatchEvent(new Event('visibilitychange'))
  await screen.findByText('1 Unread Notification')
  await waitFor(() => expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(1))
})

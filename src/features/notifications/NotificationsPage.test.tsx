// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { act, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { addMessage } from '../../../backend/chats'
import { notify } from '../../../backend/notify'
import { CommentSchema } from '../../../protocol/gen/halvex/app/v3/comments_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { NotificationsRoute } from './notificationsRoutes'
import { selectUnreadCount } from './notificationsSelectors'
import './NotificationsPage' // Loaded before the test's time counts.

vi.stubGlobal(
  'IntersectionObserver',
  class {
    observe() {}
    disconnect() {}
  },
)

test('one notification is read by itself, and all but messages when the page is left', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const [uid, senderId] = [store.getState().auth.userId ?? 0, backend.add('Bo').uid]
  const told = { groupId: 1, senderId, title: 'Bo' }
  const comment = { case: 'comment', value: { commentId: 1, announcementId: 1 } } as const
  backend.tables.comments.put(1, create(CommentSchema, { id: 1 }))
  notify(backend, [uid], { ...told, body: 'Said hi', type: Notification_Type.COMMENT, data: comment })
  notify(backend, [uid], { ...told, body: 'Said bye', type: Notification_Type.COMMENT, data: comment })
  addMessage(backend.tables, { chatId: 1, uid: senderId, text: 'Race day!' })

  const navigation = await drawApp(app)
  await app.pages.of(NotificationsRoute).load()
  act(() => void navigation.push(NotificationsRoute))
  await screen.findByRole('heading', { name: 'Today' })
  expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(2)
  expect(screen.queryByText(/race day/i)).toBeNull()

  await userEvent.click(screen.getAllByRole('button', { name: 'Mark as read' })[0] as HTMLElement)
  await vi.waitFor(() => expect(screen.getAllByRole('img', { name: 'Unread' })).toHaveLength(1))
  await userEvent.click(screen.getByRole('button', { name: 'Back' }))
  await act(() => settled(store))
  expect(selectUnreadCount(store.getState())).toMatchObject({ total: 1, messages: 1 })
})

// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { act, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { addMessage } from '../../../backend/chats'
import { Chat_Type, ChatSchema } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { Page, route } from '../../navigation'
import { createTestApp, holdCalls, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { waitFor } from '../../testing/waiting'
import { LikesRoute } from '../likes/likesRoutes'
import { addUnread, closeChat, GetChats, SetCurrentChat } from './chatsOperations'
import { GetMessage } from './messagesOperations'
import './ChatsPage' // Loaded before the test's time counts.

test('an open chat is read, also what came under a sheet or since it was last open, and answers to what is far above', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const { uid } = backend.add('Bo')
  backend.tables.chats.put(1, create(ChatSchema, { id: 1, type: Chat_Type.GROUP, groupId: 1 }))
  const say = (text: string, replyTo?: number) =>
    addMessage(backend.tables, { chatId: 1, uid, text, ...(replyTo && { replyTo }) })
  const unread = async () => (await app.services.notifications.getUnreadCount())[0]?.messages
  const open = () => act(async () => void store.dispatch(SetCurrentChat({ chatId: 1 })))

  for (let number = 1; number <= 30; number++) say(`${number}`)
  say('Only now', 1)
  const chats = route('ChatsRoute', { path: '/chats' })
  app.pages.add([new Page(chats, () => import('./ChatsPage'))])
  const navigation = await drawApp(app)
  await act(async () => void navigation.push(chats))
  await open()
  await act(() => settled(store))
  await waitFor(async () => expect(await unread()).toBe(0))

  await act(async () => void navigation.push(LikesRoute, { type: 'message', id: 1, uid }))
  const { id = 0 } = say('Under the sheet')
  await act(async () => void store.dispatch(addUnread({ chatId: 1 })))
  await act(() => store.dispatch(GetMessage({ id })).unwrap())
  await act(async () => void navigation.back())
  await waitFor(async () => expect(await unread()).toBe(0))
  await act(async () => void store.dispatch(closeChat()))
  await waitFor(() => expect(screen.queryByRole('log')).toBeNull())

  say('Asleep?')
  await act(() => store.dispatch(GetChats()).unwrap())
  expect(await unread()).toBe(1)
  const go = holdCalls(backend, 'ListMessageChanges')
  await open()
  await new Promise((resolve) => setTimeout(resolve, 100))
  go()
  await act(() => settled(store))
  await waitFor(async () => expect(await unread()).toBe(0))
})

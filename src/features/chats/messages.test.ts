import { create } from '@bufbuild/protobuf'
import { Code, ConnectError, createClient } from '@connectrpc/connect'
import { expect, test, vi } from 'vitest'
import { deleteAccount } from '../../../backend/accountDeletion'
import { addMessage } from '../../../backend/chats'
import { Chat_Type, ChatSchema } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { Message_InfoType, Messages } from '../../../protocol/gen/halvex/app/v3/messages_pb'
import { unreachable } from '../../lib/unreachable'
import { createTestApp, holdCalls, loseAnswers, settled } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { newUpload, UploadFile } from '../files/filesOperations'
import { LikeAction } from '../likes/likesOperations'
import { DiscardSubmission, EnqueueOperation } from '../outbox/outboxOperations'
import { SetCurrentChat } from './chatsOperations'
import { emptyMessageInfo, type Message, type MessageInfo } from './message'
import {
  editMessage,
  GetMessage,
  GetMessages,
  GetMessagesMore,
  KeepDraft,
  RemoveMessage,
  sendMessage,
  TakeDraft,
  UpdateMessage,
  UpdateMessageInfo,
} from './messagesOperations'
import { selectLastMessage, selectMessageSubmission, selectThread } from './messagesSelectors'

// A message gives up after a minute without a way to the gateway.
vi.mock('../../lib/wait', () => ({
  wait: (time: number) => new Promise((resolve) => setTimeout(resolve, time / 100)),
}))

/** The team's chat, with somebody signed in who may write in it. */
async function openChat(role?: Parameters<typeof createTestApp>[0]) {
  const app = await createTestApp(role)
  const { store, backend } = app
  backend.tables.chats.put(1, create(ChatSchema, { id: 1, type: Chat_Type.GROUP, groupId: 1 }))
  const thread = () => selectThread(store.getState(), 1)
  const texts = () => thread().map(({ text }) => text)
  const send = (info: Partial<MessageInfo>) =>
    store.dispatch(sendMessage({ ...emptyMessageInfo, chatId: 1, ...info }))
  const named = (text: string) => {
    const message = thread().find((one) => one.text === text)
    if (!message) throw new Error(`Nobody said ${text}`)
    return message
  }
  return { ...app, thread, texts, send, named }
}

test('a message shows at once, gets replies under it, and is changed and deleted', async () => {
  const { store, thread, texts, send, named } = await openChat()
  const sending = send({ text: 'At five?', mentions: [] })
  expect(thread()).toMatchObject([{ id: -1, text: 'At five?' }])
  await sending
  expect(thread()).toMatchObject([{ id: 1, text: 'At five?' }])
  await send({ text: 'Bring lights' })
  await send({ text: 'Six', replyTo: named('At five?').id })
  expect(texts()).toEqual(['At five?', 'Six', 'Bring lights'])

  store.dispatch(editMessage(named('Six')))
  await send({ ...store.getState().messages.info, text: 'Five \\{0}', mentions: [1], chatId: 1 })
  await store.dispatch(LikeAction({ id: 1, type: 'message', like: true }))
  await store.dispatch(RemoveMessage({ id: named('Bring lights').id }))
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(selectLastMessage(store.getState(), 1)).toMatchObject({ text: 'At five?' })
  expect(thread()).toMatchObject([
    { text: 'At five?', liked: true, likeCount: 1 },
    { text: 'Five \\{0}', mentions: [1] },
    { text: 'This message was deleted', isRemoved: true },
  ])
})

test('a message that could not be sent stays in the chat, and another try sends it once', async () => {
  const { store, backend, thread, send } = await openChat()
  const chat = backend.tables.chats.get(1)
  backend.tables.chats.delete(1)
  await send({ text: 'Hello' })
  const [unsent] = thread()
  const submission = unsent && selectMessageSubmission(store.getState(), unsent)
  expect(submission).toMatchObject({ status: 'error', info: { text: 'Hello' } })
  expect(selectThread(store.getState(), 2)).toEqual([])
  if (!submission || !chat) throw new Error('It is gone')

  backend.tables.chats.put(1, chat)
  await store.dispatch(EnqueueOperation({ submission }))
  await store.dispatch(EnqueueOperation({ submission }))
  expect(thread()).toMatchObject([{ id: 1, text: 'Hello' }])
  expect(backend.tables.messages.all()).toHaveLength(1)
})

test('two messages stay in their order on a bad line', async () => {
  const { backend, texts, send } = await openChat()
  vi.spyOn(backend.transport, 'unary').mockRejectedValueOnce(unreachable())
  await Promise.all([send({ text: 'Yes' }), send({ text: 'No, wait' })])
  expect(backend.tables.messages.all().map(({ text }) => text)).toEqual(['Yes', 'No, wait'])
  expect(texts()).toEqual(['Yes', 'No, wait'])
})

test('what could not be sent can be given up', async () => {
  const { store, backend, thread, send } = await openChat()
  backend.tables.chats.delete(1)
  await send({ text: 'Hello' })
  const [submission] = store.getState().outbox.submissions
  if (submission?.parent !== 'message') throw new Error('It is gone')
  store.dispatch(DiscardSubmission(submission))
  expect(thread()).toEqual([])
})

test('a message that finds no way to the gateway waits for one, and what was written after it follows', async () => {
  const { store, backend, send } = await openChat()
  const hear = loseAnswers(backend, false)
  const sent = [send({ text: 'I am ill' }), send({ text: 'So take Ben' })]
  await vi.waitFor(() => expect(vi.mocked(backend.transport.unary).mock.calls.length).toBeGreaterThan(3))
  hear()
  await Promise.all(sent)
  expect(backend.tables.messages.by('chatId', 1).map(({ text }) => text)).toEqual(['I am ill', 'So take Ben'])
  expect(store.getState().outbox.submissions).toEqual([])
})

test('a message that arrived though its answer was lost is no longer unsent once it is listed, and can be given up', async () => {
  const { store, backend, thread, send, named } = await openChat()
  const unsent = () => store.getState().outbox.submissions
  async function loseAnswer(text: string, before?: Message) {
    const hear = loseAnswers(backend)
    await send({ text, before })
    hear()
    expect(unsent()).toMatchObject([{ status: 'error', info: { text } }])
  }
  await loseAnswer('At five?')
  await store.dispatch(GetMessages({ chatId: 1 }))
  expect(unsent()).toEqual([])
  expect(thread()).toMatchObject([{ id: 1, text: 'At five?' }])

  await loseAnswer('You are late')
  for (const submission of unsent()) store.dispatch(DiscardSubmission(submission))
  await waitUntil(() => backend.tables.messages.get(2)?.isRemoved)

  await loseAnswer('At six?', named('At five?'))
  expect(backend.tables.messages.get(1)).toMatchObject({ text: 'At six?' })
  for (const submission of unsent()) store.dispatch(DiscardSubmission(submission))
  await waitUntil(() => backend.tables.messages.get(1)?.text === 'At five?')
  await waitUntil(() => named('At five?'))
})

test('a change that is sent once more after its answer was lost leaves what was changed elsewhere since', async () => {
  const { store, backend, thread, send, named } = await openChat()
  await send({ text: 'At five?' })
  const before = named('At five?')
  const { id } = before
  const hear = loseAnswers(backend)
  await send({ before, text: 'At six?' })
  hear()
  const [submission] = store.getState().outbox.submissions
  if (!submission) throw new Error('It is gone')

  await store.dispatch(GetMessage({ id }))
  await send({ text: 'Wait' })
  await store.dispatch(
    UpdateMessage({ groupId: 1, info: { ...emptyMessageInfo, before, text: 'At seven?' } }),
  )
  await store.dispatch(EnqueueOperation({ submission }))
  expect(backend.tables.messages.get(id)).toMatchObject({ text: 'At seven?' })
  expect(thread()).toMatchObject([{ text: 'At seven?' }, { text: 'Wait' }])
})

test('a picture is uploaded first, what is written after it follows, and it stays when its text is changed', async () => {
  const { store, storage, backend, thread, texts, send, named } = await openChat()
  let arrive = () => {}
  storage.gate = new Promise<void>((resolve) => {
    arrive = resolve
  })
  const photo = newUpload(new File(['a boat'], 'boat.jpg', { type: 'image/jpeg' }), 'chat')
  void store.dispatch(UploadFile(photo))
  store.dispatch(UpdateMessageInfo({ attach: photo.fileId }))
  const sending = send({ ...store.getState().messages.info, text: 'Our boat' })
  const next = send({ text: 'That was me' })
  expect(thread()).toMatchObject([{ id: -1, media: [photo.fileId] }, { id: -1 }])
  await new Promise((resolve) => setTimeout(resolve, 50))
  arrive()
  await Promise.all([sending, next])
  expect(backend.tables.messages.all().map(({ text }) => text)).toEqual(texts())
  const { media } = named('Our boat')
  expect(media).toEqual([expect.stringContaining('boat.jpg')])

  store.dispatch(editMessage(named('Our boat')))
  await send({ ...store.getState().messages.info, text: 'The boat' })
  expect(thread()).toMatchObject([{ text: 'The boat', media }, { text: 'That was me' }])
})

test('older messages follow without gaps, and so does what was missed', async () => {
  const { store, backend, texts, send } = await openChat()
  const say = (text: string) => addMessage(backend.tables, { chatId: 1, uid: 2, text })
  for (let number = 1; number <= 50; number++) await send({ text: String(number) })
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts()).toHaveLength(20)
  await store.dispatch(GetMessagesMore({ chatId: 1 })).unwrap()
  expect(texts()[0]).toBe('11')

  // An answer that comes after the chat was loaded anew would leave a gap.
  const late = store.dispatch(GetMessagesMore({ chatId: 1 }))
  await Promise.all([late, store.dispatch(GetMessages({ chatId: 1 }))])
  const loaded = texts().map(Number)
  expect(loaded).toEqual(loaded.map((_, index) => 51 - loaded.length + index))

  // Of what was missed, the last message is heard of first.
  for (let number = 51; number <= 500; number++) say(String(number))
  await store.dispatch(GetMessage({ id: 500 })).unwrap()
  expect(texts().slice(-2)).toEqual(['50', '500'])
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts().map(Number)).toEqual([...loaded, ...Array.from({ length: 450 }, (_, index) => 51 + index)])
})

test('what was corrected, deleted and answered during a long sleep is as it is now, however much was said since', async () => {
  const { store, backend, texts, send } = await openChat()
  const { uid, token } = backend.add('Maren', 'COACH')
  const maren = createClient(Messages, backend.transport)
  const as = { headers: { authorization: `Bearer ${token}` } }
  const say = (text: string) => addMessage(backend.tables, { chatId: 1, uid, text })
  for (const text of ['Meet at SIX', 'Bring lights', 'Who drives?']) say(text)
  await send({ text: 'Good night' })
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()

  for (let number = 1; number <= 150; number++) say('So what?')
  await maren.updateMessage({ id: 1, text: 'Meet at FIVE', updateMask: { paths: ['text'] } }, as)
  await maren.removeMessage({ id: 2 }, as)
  await maren.createMessage({ chatId: 1, text: 'I do', replyTo: 3 }, as)
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts().slice(0, 5)).toEqual([
    'Meet at FIVE',
    'This message was deleted',
    'Who drives?',
    'I do',
    'Good night',
  ])

  // An older gateway tells no changes.
  const { unary } = backend.transport
  vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    if (call[0].name === 'ListMessageChanges') throw new ConnectError('Unknown method', Code.Unimplemented)
    return unary(...call)
  })
  say('Good morning')
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts().at(-1)).toBe('Good morning')
})

test('what somebody wrote goes with their account, also from a chat that is loaded', async () => {
  const { store, backend, texts } = await openChat()
  const { uid } = backend.add('Ben')
  const ask = addMessage(backend.tables, { chatId: 1, uid, text: 'Who drives?' })
  addMessage(backend.tables, { chatId: 1, uid: 1, text: 'I do', replyTo: ask.id })
  const other = addMessage(backend.tables, { chatId: 1, uid: 1, text: 'At five' })
  addMessage(backend.tables, { chatId: 1, uid, text: 'Fine', replyTo: other.id })
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  await new Promise((resolve) => setTimeout(resolve, 2))
  const ben = backend.tables.users.get(uid)
  if (ben) deleteAccount(backend, ben)
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts()).toEqual(['I do', 'At five', 'left the team'])
})

test('an open chat asks again for a message of which it only heard', async () => {
  const { store, backend, texts, send } = await openChat()
  await send({ text: 'One' })
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  store.dispatch(SetCurrentChat({ chatId: 1 }))
  vi.useFakeTimers()
  await store.dispatch(GetMessage({ id: 2 }))
  addMessage(backend.tables, { chatId: 1, uid: 2, text: 'Two' })
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  await settled(store)
  expect(texts()).toEqual(['One', 'Two'])
})

test('a heart stays as it was tapped while its message is loaded again', async () => {
  const { store, backend, thread, send } = await openChat()
  await send({ text: 'At five?' })
  const go = holdCalls(backend, 'CreateLike')
  const liking = store.dispatch(LikeAction({ id: 1, type: 'message', like: true }))
  await store.dispatch(GetMessage({ id: 1 })).unwrap()
  expect(thread()).toMatchObject([{ liked: true, likeCount: 1 }])
  go()
  await liking
  await store.dispatch(GetMessage({ id: 1 })).unwrap()
  expect(thread()).toMatchObject([{ liked: true, likeCount: 1 }])
})

test('what somebody else has deleted shows so once an action on it is refused', async () => {
  const { store, backend, texts, send } = await openChat()
  await send({ text: 'At five?' })
  await send({ text: 'Or six?' })
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  const stored = backend.tables.messages.get(1)
  if (stored) backend.tables.messages.put(1, { ...stored, isRemoved: true, text: 'Deleted' })
  backend.tables.messages.delete(2)
  for (const id of [1, 2]) await store.dispatch(LikeAction({ id, type: 'message', like: true }))
  await waitUntil(() => texts().join() === 'Deleted')
})

test('captains take away a line of the chat in which a name hurts', async () => {
  const { store, backend, texts, thread } = await openChat('CAPTAIN')
  const { uid, token } = backend.add('Your coach is a liar')
  const joined = { uid, chatId: 1, infoType: Message_InfoType.USER_JOINED_TEAM, text: 'joined the team' }
  const { id = 0 } = addMessage(backend.tables, joined)
  await store.dispatch(GetMessages({ chatId: 1 })).unwrap()
  expect(texts()).toEqual(['joined the team'])
  const as = { headers: { authorization: `Bearer ${token}` } }
  await expect(createClient(Messages, backend.transport).removeMessage({ id }, as)).rejects.toThrow()
  await store.dispatch(RemoveMessage({ id })).unwrap()
  expect(thread()).toEqual([])
})

test('what was begun in one chat waits there while something else is written', async () => {
  const { store, send, named } = await openChat()
  const info = () => store.getState().messages.info
  store.dispatch(TakeDraft({ chatId: 1 }))
  store.dispatch(UpdateMessageInfo({ text: 'Half a sent' }))
  store.dispatch(KeepDraft())
  expect(info()).toEqual(emptyMessageInfo)
  store.dispatch(UpdateMessageInfo({ text: 'Shared from elsewhere' }))
  store.dispatch(KeepDraft())
  for (const _ of ['opened', 'back from another page']) {
    store.dispatch(TakeDraft({ chatId: 2, isSharing: true }))
    expect(info()).toMatchObject({ chatId: 2, text: 'Shared from elsewhere' })
    store.dispatch(KeepDraft())
  }
  store.dispatch(TakeDraft({ chatId: 1 }))
  expect(info()).toMatchObject({ chatId: 1, text: 'Half a sent' })

  // An older message is changed meanwhile, and the chat left in the middle of that.
  await send({ text: 'At five?' })
  store.dispatch(KeepDraft())
  store.dispatch(editMessage(named('At five?')))
  store.dispatch(KeepDraft())
  for (const text of ['At five?', 'Half a sent']) {
    store.dispatch(TakeDraft({ chatId: 1 }))
    expect(info()).toMatchObject({ text })
  }
  expect(Object.keys(store.getState().messages.drafts)).toEqual(['2'])
})

test('others read what is new to them, and only members of a chat do', async () => {
  const { store, backend, texts, send } = await openChat('ATHLETE')
  await send({ text: 'Hi' })
  expect(selectLastMessage(store.getState(), 1)).toMatchObject({ text: 'Hi' })
  backend.tables.chats.put(1, create(ChatSchema, { id: 1, type: Chat_Type.USER, groupId: 1, users: [99] }))
  await store.dispatch(GetMessage({ id: 1 }))
  await waitUntil(() => store.getState().failedActions['GetMessage-1'])
  await send({ text: 'Let me in' })
  expect(backend.tables.messages.all()).toHaveLength(1)
  expect(texts()).toEqual(['Hi', 'Let me in'])
})

test('a draft takes an attachment and gives it back, and begins anew in the same chat', async () => {
  const { store } = await openChat()
  const change = (...changes: Parameters<typeof UpdateMessageInfo>) =>
    store.dispatch(UpdateMessageInfo(...changes))
  change({ text: 'a', chatId: 5, replyTo: 3 })
  change({ attach: 'one' })
  change({ attach: 'two' })
  change({ detach: 'one' })
  expect(store.getState().messages.info).toMatchObject({ text: 'a', replyTo: 3, media: ['two'] })
  change({ clearAll: true })
  expect(store.getState().messages.info).toEqual({ ...emptyMessageInfo, chatId: 5 })
})

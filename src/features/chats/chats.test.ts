import { createClient } from '@connectrpc/connect'
import { expect, test, vi } from 'vitest'
import { endMembership } from '../../../backend/joining'
import { Chat_Type, Chats } from '../../../protocol/gen/halvex/app/v3/chats_pb'
import { Membership_ReasonInactive } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { unreachable } from '../../lib/unreachable'
import { createTestApp, loseAnswers, settled } from '../../testing/app'
import { CreateGroup, ListGroups, SwitchGroup } from '../groups/groupsOperations'
import { SetTab } from '../home/home'
import {
  AddUserToChat,
  CreateChat,
  closeChat,
  GetChats,
  openChat,
  RemoveUserFromChat,
  reselectChats,
  SetSharing,
  UpdateChat,
} from './chatsOperations'
import { isOutOf, selectChatTitle, selectCurrentChat, selectGroupChats } from './chatsSelectors'
import { CreateMessage } from './messagesOperations'

async function createChats(role?: Parameters<typeof createTestApp>[0]) {
  const app = await createTestApp(role)
  const { store, backend } = app
  const titles = () =>
    selectGroupChats(store.getState())?.map(({ id }) => selectChatTitle(store.getState(), id))
  return { ...app, titles, people: ['Ben', 'Cas', 'Dee'].map((name) => backend.add(name)) }
}

test('a coach makes a chat, renames it, and looks after who is in it', async () => {
  const { store, titles, people } = await createChats()
  expect(titles()).toEqual(['Team Chat', 'Coaches', 'Coaches & Captains'])
  const [ben, cas, dee] = people.map(({ uid }) => uid) as [number, number, number]

  const chat = await store
    .dispatch(CreateChat({ groupId: 1, name: 'Eight', description: 'Fast', users: [cas, ben] }))
    .unwrap()
  expect(chat.users).toEqual([1, cas, ben])
  const remove = () => store.dispatch(RemoveUserFromChat({ chatId: chat.id, userId: ben })).unwrap()
  await expect(remove()).rejects.toThrow('Nobody can leave')
  await store.dispatch(AddUserToChat({ chatId: chat.id, newUsers: [dee, ben] })).unwrap()
  await remove()
  expect(titles()).toContain('Eight')
  await store.dispatch(UpdateChat({ before: chat, info: { name: 'Four' } })).unwrap()

  await store.dispatch(GetChats()).unwrap()
  expect(titles()).toContain('Four')
  expect(store.getState().chats.chats[chat.id]).toMatchObject({
    users: [1, cas, dee],
    description: undefined,
  })
})

test('a chat is never called after only some of its people: a third one would read what is meant for one', async () => {
  const { store, titles, backend, people } = await createChats()
  const users = people.slice(0, 2).map(({ uid }) => uid)
  const { unary } = backend.transport
  const calls = vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    if (call[0].name === 'ListUsers') throw unreachable()
    return unary(...call)
  })
  await store.dispatch(CreateChat({ groupId: 1, users })).unwrap()
  await store.dispatch(GetChats()).unwrap()
  expect(titles()).toEqual(['Team Chat', 'Chat', 'Coaches', 'Coaches & Captains'])
  calls.mockRestore()
  await store.dispatch(GetChats()).unwrap()
  expect(titles()?.[1]).toBe('Ben, Cas')
})

test('a change that is made once more after its answer was lost shows what others have made of the chat since', async () => {
  const { store, backend, titles } = await createChats()
  const before = await store.dispatch(CreateChat({ groupId: 1, name: 'Eight', users: [] })).unwrap()
  const rename = () => store.dispatch(UpdateChat({ before, info: { name: 'Four' } }))
  const hear = loseAnswers(backend)
  await rename()
  hear()
  const coach = { headers: { authorization: `Bearer ${backend.tokens.sign({ sub: 'identity of Ann' })}` } }
  const chats = createClient(Chats, backend.transport)
  await chats.updateChat({ id: before.id, name: 'Pair', updateMask: { paths: ['name'] } }, coach)
  await store.dispatch(GetChats()).unwrap()
  await rename()
  expect(titles()).toContain('Pair')
})

test('an athlete finds their chats, leaves one, and reads and changes no others', async () => {
  const { store, backend, titles, people } = await createChats('ATHLETE')
  const coach = { headers: { authorization: `Bearer ${backend.add('Coach', 'COACH').token}` } }
  const chats = createClient(Chats, backend.transport)
  const users = [1, ...people.map(({ uid }) => uid)]
  const mine = await chats.createChat({ type: Chat_Type.USER, groupId: 1, name: 'Eight', users }, coach)
  const others = await chats.createChat(
    { type: Chat_Type.USER, groupId: 1, name: 'Secret', users: users.slice(1) },
    coach,
  )
  await store.dispatch(GetChats()).unwrap()
  expect(titles()).toEqual(['Team Chat', 'Eight'])
  expect(store.getState().chats.chats[mine.id ?? 0]?.unreadNotificationsCount).toBe(1)

  const spy = { headers: { authorization: `Bearer ${backend.tokens.sign({ sub: 'identity of Ann' })}` } }
  for (const attempt of [
    chats.updateChat({ id: others.id, name: 'Mine', updateMask: { paths: ['name'] } }, spy),
    chats.addUserToChat({ chatId: others.id, uids: [1] }, spy),
    chats.removeUserFromChat({ chatId: mine.id, uids: [users[1] ?? 0] }, spy),
    chats.createChat({ type: Chat_Type.USER, groupId: 1, users }, spy),
  ])
    await expect(attempt).rejects.toThrow()

  const tell = vi.spyOn(backend.events, 'send')
  await store.dispatch(RemoveUserFromChat({ chatId: mine.id ?? 0, userId: 1 })).unwrap()
  expect(titles()).toEqual(['Team Chat'])
  // Their other devices hear of it, too.
  expect(tell.mock.calls.map(([firebaseUid]) => firebaseUid)).toContain('identity of Ann')
})

test('whoever is taken out of a team is out of its chats, also with another team to go on with', async () => {
  const { store, backend } = await createChats()
  await store.dispatch(CreateGroup({ name: 'Running', sport: 'running' })).unwrap()
  expect(isOutOf(store.getState(), 1)).toBe(false)
  const membership = backend.tables.memberships.get(1)
  if (membership) endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
  await store.dispatch(ListGroups()).unwrap()
  expect(isOutOf(store.getState(), 1)).toBe(true)
})

test('the team’s own chat comes first, then those in which somebody wrote last', async () => {
  const { store, titles } = await createChats()
  const chat = selectGroupChats(store.getState())?.at(-1)
  const info = { id: -1, chatId: chat?.id, text: 'Hello', media: [], mentions: [] }
  await store.dispatch(CreateMessage({ submissionId: 'a', info })).unwrap()
  expect(titles()).toEqual(['Team Chat', 'Coaches & Captains', 'Coaches'])
})

test('a chat opens from anywhere, also one of another team, but not while a page stays, nor without a part in it', async () => {
  const { store, backend } = await createChats()
  const navigate = { toFirstPage: vi.fn(async () => true) }
  const open = (chatId: number, groupId?: number) => store.dispatch(openChat(navigate, { chatId, groupId }))
  expect(await open(99)).toBe(false)
  expect(navigate.toFirstPage).not.toHaveBeenCalled()

  expect(await open(1)).toBe(true)
  expect(store.getState().home.tab).toBe('chats')
  expect(selectCurrentChat(store.getState())).toBe(1)

  await store.dispatch(CreateGroup({ name: 'Running', sport: 'running' })).unwrap()
  await settled(store)
  expect(selectCurrentChat(store.getState())).toBeUndefined()
  expect(backend.tables.chats.all()).toHaveLength(6)
  const team = store.getState().groups.selectedGroup
  navigate.toFirstPage.mockResolvedValueOnce(false)
  await open(2, 1)
  expect([store.getState().groups.selectedGroup, selectCurrentChat(store.getState())]).toEqual([
    team,
    undefined,
  ])
  expect(await open(2, 1)).toBe(true)
  expect(store.getState().groups.selectedGroup).toBe(1)
  expect(selectCurrentChat(store.getState())).toBe(2)

  navigate.toFirstPage.mockImplementationOnce(async () => {
    await store.dispatch(SwitchGroup({ groupId: team ?? 0 }))
    return true
  })
  expect(await open(2, 1)).toBe(true)
  expect(store.getState().groups.selectedGroup).toBe(1)
  expect(selectCurrentChat(store.getState())).toBe(2)
})

test('a second tap on the tab returns to the list, then loads it afresh', async () => {
  const { store, titles } = await createChats()
  store.dispatch(SetTab('chats'))
  store.dispatch(SetSharing(true))
  await store.dispatch(openChat({ toFirstPage: async () => true }, { chatId: 1, pushedBySharing: true }))
  store.dispatch(closeChat())
  expect(store.getState().chats).toMatchObject({ currentChat: undefined, isSharing: false })

  store.dispatch(reselectChats())
  expect(titles()).toBeUndefined()
  await settled(store)
  expect(titles()).toHaveLength(3)
})

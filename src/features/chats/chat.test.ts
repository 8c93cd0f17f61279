import { expect, test } from 'vitest'
import { aChat, aUser } from '../../testing/records'
import { automaticMembers, type ChatInfo, changesOf, formatChatTitle, membersOf } from './chat'
import type { Message } from './message'
import { previewOf } from './preview'

const names = ['Ann', 'Ben', 'Cas', 'Dee', 'Eve', 'Fay']
const team = (...ids: number[]) =>
  ids.map((id) => aUser({ id, firstName: names[id - 1] ?? '', lastName: 'Lee' }))

test.each([
  ['Team Chat', aChat({ type: 'group', name: 'Something else' }), []],
  ['Coaches', aChat({ type: 'role', name: 'Coaches' }), [1, 2]],
  ['Personal Chat', aChat(), [2]],
  ['', aChat(), []],
  ['Ben Lee, Cas Lee, Dee Lee', aChat(), [2, 1, 3, 4]],
  ['Ben Lee, Cas Lee and 2 others', aChat(), [1, 2, 3, 4, 5]],
  ['Ben Lee, Cas Lee and 3 others', aChat(), [1, 2, 3, 4, 5, 6]],
])('a chat is called “%s”', (title, chat, ids) => {
  expect(formatChatTitle(chat, team(...ids), 1)).toBe(title)
})

test('a chat is for the whole team, for some roles in it, or for some of its people', () => {
  const inTeam = (id: number, role: 'coach' | 'athlete', groupId = 1) =>
    aUser({ id, groups: [{ membershipId: id, groupId, role }] })
  const people = [inTeam(1, 'coach'), inTeam(2, 'athlete'), inTeam(3, 'coach', 2)]
  const idsIn = (chat: Parameters<typeof aChat>[0]) => membersOf(aChat(chat), people).map(({ id }) => id)
  expect(idsIn({ type: 'group' })).toEqual([1, 2, 3])
  expect(idsIn({ type: 'role', roles: ['coach', 'bot'] })).toEqual([1])
  expect(idsIn({ type: 'user', users: [3, 2, 9] })).toEqual([2, 3])
})

test.each([
  [aChat({ type: 'group' }), 'Entire team is'],
  [aChat({ type: 'role', roles: ['supporter', 'bot'] }), 'All supporters are'],
  [
    aChat({ type: 'role', roles: ['bot', 'supporter', 'captain', 'coach'] }),
    'All coaches and captains and supporters are',
  ],
  [aChat(), undefined],
])('%#: who joins by themselves', (chat, text) => {
  expect(automaticMembers(chat)).toBe(text)
})

const stored: ChatInfo = { name: 'Eight', description: 'Fast', image: 'a.png' }

test.each<[string, ChatInfo, ChatInfo]>([
  ['blanks change nothing', { ...stored, name: ' Eight ' }, {}],
  ['an emptied text is taken away', { ...stored, description: ' ' }, { description: undefined }],
  [
    'a chat keeps its picture until there is another',
    { name: 'Four', description: 'Fast' },
    { name: 'Four' },
  ],
  ['another picture', { ...stored, image: 'b.png' }, { image: 'b.png' }],
])('%s', (_, info, changes) => {
  const found = changesOf(stored, info)
  expect(found).toEqual(changes)
  // Emptied fields are named, too.
  expect(Object.keys(found)).toEqual(Object.keys(changes))
})

const said = (fields: Partial<Message>) =>
  ({ uid: 1, media: [], mentions: [], text: '', ...fields }) as Partial<Message> as Message

test.each([
  ['No messages yet', undefined],
  ['Ann: at six, @Ben Lee and \\{1}', said({ text: 'at six, \\{0} and \\{1}', mentions: [2, 9] })],
  ['Unknown: hello', said({ uid: 9, text: 'hello' })],
  ['Ann: sent an image', said({ media: ['https://x.test/a.JPG?alt=media'], text: 'look' })],
  ['Ann: sent 3 images', said({ media: ['a.png', 'b.gif', 'c.webp'] })],
  ['Ann: sent 2 attachments', said({ media: ['a.png', 'b.pdf'] })],
])('the list shows “%s”', (preview, message) => {
  expect(previewOf(message, Object.fromEntries(team(1, 2).map((user) => [user.id, user])))).toBe(preview)
})

import { expect, test } from 'vitest'
import { isAppLink, readLink } from './link'

const link = (path: string, query: Record<string, string>) =>
  `https://halvex.test/${path}?${new URLSearchParams(query)}`

const invite = {
  runtimeType: 'groupInvite',
  groupCode: 'abc-defg-hij',
  firsName: 'Jane',
  lastName: 'Doe & Co',
  groupName: 'Rowing',
  membersPictures: '["https://halvex.test/1.png"]',
  totalMembers: '12',
}

test.each([
  [
    link('groupInvite', { ...invite, role: 'coach', groupPicture: '/team.png' }),
    {
      path: 'groupInvite',
      invite: {
        groupCode: 'abc-defg-hij',
        firsName: 'Jane',
        lastName: 'Doe & Co',
        groupPicture: '/team.png',
        groupName: 'Rowing',
        membersPictures: ['https://halvex.test/1.png'],
        totalMembers: 12,
        role: 'coach',
      },
    },
  ],
  [link('groupInvite', invite), { invite: { role: 'athlete' } }],
  [
    link('openPost/', { runtimeType: 'openPost', groupId: '12', postId: '345', type: 'eventResults' }),
    { path: 'openPost', groupId: 12, postId: 345, type: 'eventResults' },
  ],
  [
    link('openRoute', { runtimeType: 'openRoute', routeName: 'SummaryRoute' }),
    { path: 'openRoute', routeName: 'SummaryRoute' },
  ],
])('%s is read', (address, data) => {
  expect(readLink(address)).toMatchObject(data)
})

const { firsName, ...unsigned } = invite

test.each([
  ['without a kind', link('openPost', { groupId: '1' }), 'Invalid union type "null"!'],
  ['of another kind than its path', link('openPost', invite), 'Invalid union type "groupInvite"!'],
  ['of an unknown kind', link('invite', { runtimeType: 'invite' }), 'Unknown link: invite'],
  ['with the name spelled right', link('groupInvite', { ...unsigned, firstName: firsName }), 'no firsName'],
  ['to an unknown role', link('groupInvite', { ...invite, role: 'toString' }), 'unknown role'],
  [
    'with pictures that are none',
    link('groupInvite', { ...invite, membersPictures: '[1]' }),
    'no list of texts',
  ],
  [
    'to a post without a number',
    link('openPost', { runtimeType: 'openPost', groupId: '1', postId: '3x', type: 'workout' }),
    'no number',
  ],
])('a link %s is refused', (_, address, message) => {
  expect(() => readLink(address)).toThrow(message)
})

test('the app’s own links are told from its other addresses', () => {
  const addresses = [
    'https://halvex.test/',
    'https://halvex.test/chats/3',
    'https://halvex.test/openPost/?a=1',
  ]
  expect(addresses.map(isAppLink)).toEqual([false, false, true])
})

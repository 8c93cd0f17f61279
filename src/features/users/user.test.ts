import { afterEach, expect, test } from 'vitest'
import { setNow } from '../../lib/now'
import { day } from '../../lib/spans'
import { aUser } from '../../testing/records'
import { changedSettings } from './settings'
import { changesOf, compareUsers, displayName, isAthlete, partialUser } from './user'

afterEach(() => setNow())

test.each([
  [' Ann ', '', 'Ann'],
  ['', 'Lee ', 'Lee'],
  ['  ', 'Lee', 'Lee'],
  ['Mary Jane', 'Watts', 'Mary Jane Watts'],
])('%j and %j are shown as %j', (firstName, lastName, name) => {
  expect(displayName({ firstName, lastName })).toBe(name)
})

test('people are ordered by name, whatever its case', () => {
  const people = ['Zoë', 'ann', 'Bea'].map((firstName) => aUser({ firstName }))
  expect(people.sort(compareUsers).map(displayName)).toEqual(['ann', 'Bea', 'Zoë'])
})

test('a captain is an athlete too, but only in their own team', () => {
  const captain = aUser({ groups: [{ membershipId: 1, groupId: 1, role: 'captain' }] })
  expect([isAthlete(captain, 1), isAthlete(captain, 2), isAthlete(captain, undefined)]).toEqual([
    true,
    false,
    false,
  ])
})

test('somebody whom only the identity service knows brings their name and a picture with a short address', () => {
  const uid = 'x'
  expect(partialUser({ uid, displayName: 'Mary Jane Watts', photoUrl: 'p'.repeat(255) })).toMatchObject({
    id: -1,
    firstName: 'Mary',
    lastName: 'Watts',
    image: 'p'.repeat(255),
  })
  const short = partialUser({ uid, displayName: 'Mary', photoUrl: 'p'.repeat(256) })
  expect([displayName(short), short.image]).toEqual(['Mary', undefined])
})

const ann = aUser({ lastName: 'Lee', height: 70, bio: 'Rows', phone: '+15551234567', positions: ['port'] })

test.each([
  ['nothing', { height: 70, bio: 'Rows', positions: ['port'] }, {}],
  ['what differs', { height: 71, city: 'Basel', lastName: 'Lee' }, { height: 71, city: 'Basel' }],
  ['emptied fields', { bio: '', height: undefined }, { bio: undefined, height: undefined }],
  ['no field that was empty before', { city: '', weight: undefined }, {}],
  ['no name and no phone that was emptied', { firstName: '', phone: undefined }, {}],
  ['positions in their order', { positions: ['coxswain', 'port'] }, { positions: ['coxswain', 'port'] }],
] as const)('an edited profile changes %s', (_, info, changes) => {
  expect(changesOf(ann, info)).toStrictEqual(changes)
})

test.each([
  [
    { type: 'posts', notify: true },
    { notifyPosts: true, status: 'none', end: undefined },
  ],
  [{ type: 'posts', notify: false }, { notifyPosts: false }],
  [{ type: 'likes', notify: true }, { notifyLikes: true }],
  [
    { type: 'all', status: 'mute', muteType: 'threeDays' },
    { status: 'mute', end: 3 * day, notifyPosts: false },
  ],
  [
    { type: 'all', status: 'mute', muteType: 'indefinitely' },
    { status: 'mute', end: undefined, notifyPosts: false },
  ],
  [
    { type: 'all', status: 'none' },
    { status: 'none', end: undefined },
  ],
] as const)('%j changes the settings to %j', (change, settings) => {
  setNow(0)
  expect(changedSettings(change)).toStrictEqual(settings)
})

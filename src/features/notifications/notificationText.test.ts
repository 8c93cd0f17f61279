import { expect, test } from 'vitest'
import { aUser } from '../../testing/records'
import type { Notification } from './notification'
import { shortTimeAgo, textOf } from './notificationText'

test.each([
  [44, 'now'],
  [60, '1m'],
  [44 * 60, '44m'],
  [80 * 60, '~1h'],
  [23 * 3600, '23h'],
  [47 * 3600, '~1d'],
  [29 * 86400, '29d'],
  [59 * 86400, '~1mo'],
  [200 * 86400, '7mo'],
  [700 * 86400, '~1y'],
  [1100 * 86400, '3y'],
])('%i seconds ago was %s', (seconds, text) => {
  expect(shortTimeAgo(10_000_000_000 - seconds * 1000, 10_000_000_000)).toBe(text)
})

const notification = (type: Notification['type'], body: string): Notification => ({
  id: 1,
  uid: 1,
  read: false,
  title: 'New Workout',
  body,
  type,
  data: { runtimeType: 'workoutShare', workoutShareId: 1, workoutId: 1 },
  groupId: 1,
  createdAt: 0,
  updatedAt: 0,
})
const bot = aUser({ firstName: 'Bot', groups: [{ membershipId: 1, groupId: 1, role: 'bot' }] })

test.each([
  [
    'goes on the sentence',
    notification('comment', 'Commented on your post'),
    aUser(),
    undefined,
    'Ann commented on your post',
  ],
  ['keeps capitals', notification('comment', 'PR'), aUser(), undefined, 'Ann PR'],
  ['knows nobody', notification('comment', 'Said hi'), undefined, undefined, 'Halvex said hi'],
  [
    'names the source of an import',
    notification('workoutShare', '5 km'),
    aUser(),
    { integrationType: 'garmin' as const },
    'Garmin \nNew Workout: 5 km',
  ],
  ['shows a bot as the app', notification('workoutShare', ''), bot, {}, 'Halvex \nNew Workout'],
  [
    'has its own words for a note',
    notification('note', 'x'),
    aUser(),
    undefined,
    'Ann added a note to your profile. Check it out on your profile dashboard',
  ],
])('a line %s', (_, about, sender, workout, text) => {
  const { name, body } = textOf(about, sender, workout)
  expect(`${name} ${body}`).toBe(text)
})

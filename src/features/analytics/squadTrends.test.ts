import { expect, test } from 'vitest'
import { aCampaign } from '../../testing/records'
import { squadTrends } from './squadTrends'

test('on a Sunday evening the week goes on, also when the gateway has begun the next', () => {
  const day = (text: string) => new Date(text).getTime()
  const campaign = aCampaign({ start: day('2027-01-04T00:00'), end: day('2027-01-24T23:59') })
  const at = (endOfWeek: string, points: number) => ({
    squadId: 3,
    points,
    activeTime: 0,
    distance: 0,
    endOfWeek: day(endOfWeek),
  })
  const ended = at('2027-01-10T23:59:59Z', 10)
  const trendOf = (now: string) => squadTrends(campaign, [ended, at(now, 12)], 'points').get(3)
  expect(trendOf('2027-01-10T20:00')).toEqual([0, 12, null, null])
  expect(trendOf('2027-01-11T08:00')).toEqual([0, 10, 12, null])
})

import { expect, test } from 'vitest'
import { aCampaign } from '../../testing/records'
import { hasRecentlyEnded } from './campaign'
import { countdownParts, progressOf } from './countdown'

const at = (month: number, day: number, hour = 0) => new Date(2027, month - 1, day, hour).getTime()

test('a countdown stops at its end', () => {
  const partsOf = (seconds: number) => Object.values(countdownParts(seconds * 1000))
  expect(partsOf(93_784.9)).toEqual([1, 2, 3, 4])
  expect(partsOf(59.5)).toEqual([0, 0, 0, 59])
  expect(partsOf(-1)).toEqual([0, 0, 0, 0])
})

// Seventy days over a change of the clock.
const campaign = aCampaign({ start: at(2, 15), end: at(4, 26) })

test.each([
  ['on its first day', at(2, 15, 9), 0, 10],
  ['on its tenth day', at(2, 24, 9), 13, 9],
  ['a week before its end', at(4, 19), 90, 1],
  ['while its end isn’t known yet', at(4, 28), 103, 0],
])('%s', (_, time, percent, weeks) => {
  const { fractionCompleted, weeksLeft } = progressOf(campaign, time)
  expect([Math.round(fractionCompleted * 100), weeksLeft]).toEqual([percent, weeks])
})

test('it has ended recently on its last day and the seven days after, at any hour', () => {
  const ended = aCampaign({ end: at(4, 26, 20) })
  const days = [at(4, 25, 23), at(4, 26, 8), at(5, 3, 23), at(5, 4)]
  expect(days.map((time) => hasRecentlyEnded(ended, time))).toEqual([false, true, true, false])
})

import { expect, test } from 'vitest'
import { toCalendarDate } from '../../lib/dates'
import { xAxisSpots } from '../timeSeries/timeSeriesAxis'
import type { JournalQuestion, JournalResponse } from './journal'
import { ratingsOf, sharesOf } from './trends'

const day = (date: number, hour = 8) => new Date(2027, 0, date, hour).getTime()
const range = { start: day(4, 0), end: day(10, 23) }
const responsesOf = (...list: readonly (readonly [questionId: number, response: number, date: number])[]) =>
  list.map(
    ([questionId, response, date]) =>
      ({ questionId, response, date: toCalendarDate(day(date)) }) as JournalResponse,
  )
const question = {
  id: 1,
  choices: [
    { value: 0.5, title: 'Meh' },
    { value: 1, title: 'Rad' },
    { value: 0, title: 'Awful' },
  ],
} as unknown as JournalQuestion

test('a day’s rating is the average of its responses; days without any have none', () => {
  const spots = xAxisSpots('week', 0, range)
  const given = responsesOf(
    [1, 0.75, 4],
    [1, 0.75, 4],
    [1, 0.5, 4],
    [2, 0, 4],
    [1, 0, 10],
    [1, 1, 11],
    [1, 1, 3],
  )
  expect(ratingsOf(given, question, spots, 'week', range)).toEqual([3.67, null, null, null, null, null, 1])
})

test('the shares of choices go from the best to the worst', () => {
  const shares = sharesOf(responsesOf([1, 0, 4], [1, 1, 4], [1, 1, 5], [2, 0.5, 4]), question, 'mood')
  expect(shares.map(({ title, count }) => `${title} ${count}`)).toEqual(['Rad 2', 'Awful 1'])
})

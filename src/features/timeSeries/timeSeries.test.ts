import { format } from 'date-fns'
import { expect, test } from 'vitest'
import { currentRange, type TimeSeriesFilter } from './timeSeries'
import { formatLabelDate, spotOf, xAxisSpots } from './timeSeriesAxis'
import { rangeText, stepRange } from './timeSeriesFilters'

const day = (text: string) => new Date(`${text}T10:00`).getTime()
const today = day('2024-06-15')

test.each<[TimeSeriesFilter, string, string]>([
  ['last7Days', '2024-06-02 2024-06-08', 'Jun 2 - 8'],
  ['last90Days', '2023-12-19 2024-03-17', 'Dec 19, 2023 - Mar 17, 2024'],
  ['week', '2024-06-03 2024-06-09', 'Last Week'],
  ['month', '2024-05-01 2024-05-31', 'May'],
  ['year', '2023-01-01 2023-12-31', '2023'],
])('one step back from the current period of %s, and forth again', (filter, days, text) => {
  const current = currentRange(filter, today)
  const before = stepRange(filter, current, -1)
  expect(`${format(before.start, 'yyyy-MM-dd')} ${format(before.end, 'yyyy-MM-dd')}`).toBe(days)
  expect(rangeText(filter, before, today)).toBe(text)
  expect(stepRange(filter, before, 1)).toEqual(current)
})

test.each<[TimeSeriesFilter, number, string, number]>([
  ['last7Days', 7, '2024-06-09', 0],
  ['last90Days', 13, '2024-03-25', 1],
  ['month', 30, '2024-06-30', 29],
  ['year', 12, '2024-03-01', 2],
  ['allTime', 3, '2023-12-31', 1],
  ['week', 7, '2024-06-17', -1],
  ['allTime', 3, '2021-12-31', -1],
])('the axis of %s has %i places; %s stands at %i', (filter, count, date, place) => {
  const range = currentRange(filter, today)
  const spots = xAxisSpots(filter, day('2022-03-01'), range)
  expect(spots).toHaveLength(count)
  expect(spotOf(spots, filter, range, day(date))).toBe(place)
})

test('the days of this week go by name, those of another by date', () => {
  expect(formatLabelDate('week', day('2024-06-10'), today)).toBe('Mon')
  expect(formatLabelDate('week', day('2024-06-09'), today)).toBe('6/9')
})

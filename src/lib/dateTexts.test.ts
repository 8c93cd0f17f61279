import { afterEach, describe, expect, it, test, vi } from 'vitest'
import { addDays, endOfDay, monday, sunday } from './dates'
import {
  calculateTimeLeft,
  formatCalendarDate,
  formatDate,
  formatDateRange,
  getDateName,
  relativeDateAbbr,
} from './dateTexts'

const at = (text: string) => new Date(text).getTime()

// A Wednesday, so that this week reaches into both directions.
const today = at('2025-03-12T09:00')
afterEach(() => void vi.unstubAllEnvs())

test.each([
  // time,            formatDate,     with the time,                   formatCalendarDate
  ['2025-03-12T00:00', 'Today', 'Today at 12:00 AM', 'Today, Mar 12'],
  ['2025-03-12T15:05', 'Today', 'Today at 3:05 PM', 'Today, Mar 12'],
  ['2025-03-11T23:59', 'Yesterday', 'Yesterday at 11:59 PM', 'Yesterday, Mar 11'],
  ['2025-03-13T00:00', 'Tomorrow', 'Tomorrow at 12:00 AM', 'Tomorrow, Mar 13'],
  ['2025-03-10T15:05', 'Monday', 'Monday at 3:05 PM', 'Monday, Mar 10'],
  ['2025-03-17T15:05', 'Mar 17', 'Mar 17 at 3:05 PM', 'Monday, Mar 17'],
  ['2023-03-05T15:05', 'Mar 5, 2023', 'March 5, 2023 at 3:05 PM', 'Sunday, Mar 5, 2023'],
])('%s is %s', (text, date, dateAndTime, calendarDate) => {
  const time = at(text)
  expect([
    formatDate(time, today),
    formatDate(time, today, { appendTime: true }),
    formatCalendarDate(time, today),
  ]).toEqual([date, dateAndTime, calendarDate])
})

test('options of single dates', () => {
  expect(formatDate(at('2025-03-12T15:05'), today, { appendTime: true, timeForToday: true })).toBe('3:05 PM')
  expect(formatDate(at('2025-03-11T15:05'), today, { timeForToday: true })).toBe('Yesterday')
  expect(formatCalendarDate(today, today, { abbreviateDate: false })).toBe('Today, March 12')
  expect(formatCalendarDate(at('2023-03-05T15:05'), today, { abbreviateDate: false })).toBe(
    'Sunday, Mar 5, 2023',
  )
})

describe('ranges', () => {
  it.each([
    ['2025-03-03', '2025-03-08', {}, 'March 3 - 8'],
    ['2025-03-30', '2025-04-05', {}, 'March 30 - April 5'],
    ['2025-03-30', '2025-04-05', { abbreviateDate: true }, 'Mar 30 - Apr 5'],
    ['2025-03-24', '2025-03-30', {}, 'March 24 - 30'],
    ['2024-12-30', '2025-01-05', {}, 'Dec 30, 2024 - Jan 5, 2025'],
    ['2025-03-01', '2025-03-31', { onlyShowMonth: true }, 'March'],
    ['2024-03-01', '2024-03-31', { onlyShowMonth: true, abbreviateDate: true }, 'Mar 2024'],
    ['2024-01-01', '2024-12-31', { onlyShowYear: true }, '2024'],
  ])('%s to %s %o is %s', (start, end, options, text) => {
    expect(formatDateRange(at(`${start}T00:00`), at(`${end}T23:59:59`), today, options)).toBe(text)
  })

  it.each([
    ['Europe/Berlin', '2025-03-26T09:00'],
    ['Europe/Berlin', '2025-10-22T09:00'],
    ['America/New_York', '2025-11-05T09:00'],
    ['Australia/Lord_Howe', '2025-04-09T09:00'],
    ['UTC', '2025-01-01T00:00'],
  ])('names the weeks around a clock change or new year in %s', (zone, current) => {
    vi.stubEnv('TZ', zone)
    const weeks = [-7, 0, 7].map((days) => addDays(at(current), days))
    expect(weeks.map((day) => formatDateRange(monday(day), endOfDay(sunday(day)), at(current)))).toEqual([
      'Last Week',
      'This Week',
      'Next Week',
    ])
  })
})

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE

test('how long ago', () => {
  const elapsed = [-HOUR, 30 * SECOND, 5 * MINUTE, 59 * MINUTE, 3 * HOUR].map((ago) => today - ago)
  expect(elapsed.map((time) => relativeDateAbbr(time, today))).toEqual(['now', 'now', '5m', '59m', '3h'])
  const days = [1, 6, 7, 29, 45, 364, 730]
  expect(days.map((ago) => relativeDateAbbr(addDays(today, -ago), today))).toEqual([
    '1d',
    '6d',
    '1w',
    '4w',
    '1m',
    '12m',
    '2y',
  ])
})

test('headings by age', () => {
  const days = [-1, 0, 1, 7, 8, 30, 31]
  expect(days.map((ago) => getDateName(addDays(today, -ago), today))).toEqual([
    'This Week',
    'Today',
    'This Week',
    'This Week',
    'This Month',
    'This Month',
    'Older',
  ])
})

test('time left', () => {
  const times = [
    -MINUTE,
    SECOND,
    45.9 * SECOND,
    5.5 * MINUTE,
    59.5 * MINUTE,
    22.5 * HOUR,
    23.5 * HOUR,
    49 * HOUR,
  ]
  expect(times.map((left) => calculateTimeLeft(today + left, today))).toEqual([
    '0 seconds left',
    '1 second left',
    '45 seconds left',
    '6 minutes left',
    '1 hour left',
    '23 hours left',
    '1 day left',
    '3 days left',
  ])
})

test('days left are calendar days', () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  for (const start of ['2025-10-25T09:00', '2025-03-29T09:00']) {
    const time = at(start)
    expect(calculateTimeLeft(addDays(time, 3), time)).toBe('3 days left')
    expect(relativeDateAbbr(addDays(time, -3), time)).toBe('3d')
  }
})

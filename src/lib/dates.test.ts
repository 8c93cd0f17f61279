import { afterAll, beforeAll, describe, expect, it, test, vi } from 'vitest'
import { dateIn } from './dateIn'
import {
  addDays,
  copyTime,
  endOfDay,
  fromCalendarDate,
  inWeeks,
  isSameOrBetween,
  isThisWeek,
  isToday,
  isTomorrow,
  isYesterday,
  midnight,
  monday,
  monthEnd,
  monthStart,
  nextMonday,
  nextRoundHour,
  sunday,
  toCalendarDate,
  tomorrow,
  yearStart,
  yesterday,
} from './dates'
import { sqlTimezone } from './timezone'

const at = (text: string) => new Date(text).getTime()

// New years, a leap day, and every day of 2025 on which one of these zones changes its clocks. Cairo does so
// at midnight, so that such a day starts at one o'clock; Lord Howe moves by half an hour.
describe.each([
  'UTC',
  'Europe/Berlin',
  'America/New_York',
  'Australia/Lord_Howe',
  'Pacific/Auckland',
  'Africa/Cairo',
])('the calendar in %s', (zone) => {
  beforeAll(() => {
    vi.stubEnv('TZ', zone)
  })
  afterAll(() => {
    vi.unstubAllEnvs()
  })

  it.each([
    // day,       yesterday,    tomorrow,     monday,       sunday,       next monday,  end of month
    ['2024-02-29', '2024-02-28', '2024-03-01', '2024-02-26', '2024-03-03', '2024-03-04', '2024-02-29'],
    ['2025-03-09', '2025-03-08', '2025-03-10', '2025-03-03', '2025-03-09', '2025-03-10', '2025-03-31'],
    ['2025-03-30', '2025-03-29', '2025-03-31', '2025-03-24', '2025-03-30', '2025-03-31', '2025-03-31'],
    ['2025-04-06', '2025-04-05', '2025-04-07', '2025-03-31', '2025-04-06', '2025-04-07', '2025-04-30'],
    ['2025-04-25', '2025-04-24', '2025-04-26', '2025-04-21', '2025-04-27', '2025-04-28', '2025-04-30'],
    ['2025-09-28', '2025-09-27', '2025-09-29', '2025-09-22', '2025-09-28', '2025-09-29', '2025-09-30'],
    ['2025-10-05', '2025-10-04', '2025-10-06', '2025-09-29', '2025-10-05', '2025-10-06', '2025-10-31'],
    ['2025-10-26', '2025-10-25', '2025-10-27', '2025-10-20', '2025-10-26', '2025-10-27', '2025-10-31'],
    ['2025-10-31', '2025-10-30', '2025-11-01', '2025-10-27', '2025-11-02', '2025-11-03', '2025-10-31'],
    ['2025-11-02', '2025-11-01', '2025-11-03', '2025-10-27', '2025-11-02', '2025-11-03', '2025-11-30'],
    ['2025-12-31', '2025-12-30', '2026-01-01', '2025-12-29', '2026-01-04', '2026-01-05', '2025-12-31'],
    ['2026-01-01', '2025-12-31', '2026-01-02', '2025-12-29', '2026-01-04', '2026-01-05', '2026-01-31'],
  ])('knows the days around %s', (day, ...around) => {
    for (const time of [fromCalendarDate(day), at(`${day}T12:00`), at(`${day}T23:59:59.999`)]) {
      const starts = [yesterday, tomorrow, monday, sunday, nextMonday].map((of) => of(time))
      expect([...starts, monthEnd(time)].map(toCalendarDate)).toEqual(around)
      expect(starts).toEqual(starts.map(midnight))
      expect(endOfDay(time) + 1000).toBe(tomorrow(time))
      expect(toCalendarDate(monthEnd(time) + 1000)).toMatch(/-01$/)
      expect([monthStart(time), yearStart(time)].map(toCalendarDate)).toEqual([
        `${day.slice(0, 7)}-01`,
        `${day.slice(0, 4)}-01-01`,
      ])

      expect([time, tomorrow(time), midnight(time) - 1].map((each) => isToday(each, time))).toEqual([
        true,
        false,
        false,
      ])
      expect([isTomorrow(tomorrow(time), time), isYesterday(midnight(time) - 1, time)]).toEqual([true, true])
      expect(
        [monday(time) - 1, monday(time), nextMonday(time) - 1, nextMonday(time)].map((each) =>
          isThisWeek(each, time),
        ),
      ).toEqual([false, true, true, false])
    }
  })

  it('has the name that the device gives it', () => expect(sqlTimezone()).toBe(zone))

  it('keeps the time of day over a clock change', () => {
    const practices = [
      '2025-03-08',
      '2025-03-29',
      '2025-04-05',
      '2025-09-27',
      '2025-10-04',
      '2025-10-25',
      '2025-11-01',
    ]
    for (const day of practices) {
      const practice = at(`${day}T06:30`)
      const weekLater = addDays(practice, 7)
      expect(weekLater).toBe(at(`${toCalendarDate(weekLater)}T06:30`))
      expect(copyTime(addDays(practice, 1), practice)).toBe(addDays(practice, 1))
      expect(inWeeks(practice, weekLater)).toBe(1)
    }
  })
})

test('ranges and whole weeks', () => {
  const start = at('2026-03-02T18:00')
  const end = at('2026-03-04T08:00')
  const days = ['2026-03-01T23:59', '2026-03-02T00:00', '2026-03-04T23:59', '2026-03-05T00:00']
  expect(days.map((day) => isSameOrBetween(at(day), start, end))).toEqual([false, true, true, false])

  expect([-8, -7, -1, 0, 6, 7].map((days) => inWeeks(start, addDays(start, days)))).toEqual([
    -2, -1, -1, 0, 0, 1,
  ])
})

test.each([
  ['2026-03-02T10:15', '2026-03-02T11:00'],
  ['2026-03-02T10:00', '2026-03-02T11:00'],
  ['2026-12-31T23:30', '2027-01-01T00:00'],
])('the next round hour after %s is %s', (time, next) => {
  expect(nextRoundHour(at(time))).toBe(at(next))
})

test('a day begins at its midnight also where clocks are half an hour or a quarter apart from others', () => {
  const dates = (timezone: string, midnight: string) =>
    [-1, 0].map((minutes) => dateIn(timezone, Date.parse(midnight) + minutes * 60_000))
  expect(dates('Asia/Kolkata', '2027-03-05T00:00+05:30')).toEqual(['2027-03-04', '2027-03-05'])
  expect(dates('Asia/Kathmandu', '2027-03-05T00:00+05:45')).toEqual(['2027-03-04', '2027-03-05'])
})

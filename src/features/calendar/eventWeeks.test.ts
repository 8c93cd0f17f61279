import { expect, test } from 'vitest'
import { toCalendarDate } from '../../lib/dates'
import { aCalendarEntry } from '../../testing/records'
import { isMultiDay, takesWholeDays } from './calendarEntry'
import { eventTimeText } from './components/EventTimeLocationDetails'
import { convertEventsToEntries } from './eventWeeks'
import { weekTitle } from './weekTitle'

const event = (start: string, end: string) =>
  aCalendarEntry({ start: new Date(start).getTime(), end: new Date(end).getTime() })

test.each([
  ['an hour', '2027-03-03T06:00', '2027-03-03T07:00', '01: 03'],
  ['past midnight', '2027-03-03T22:00', '2027-03-04T06:00', '01: 03 04'],
  ['until midnight', '2027-03-03T22:00', '2027-03-04T00:00', '01: 03'],
  ['past the end of the week', '2027-03-07T20:00', '2027-03-08T10:00', '01: 07'],
  ['over a weekend', '2027-03-06T09:00', '2027-03-09T09:00', '01: 06 07, 08: 08 09'],
  ['from Saturday evening to Monday morning', '2027-03-06T18:00', '2027-03-08T10:00', '01: 06 07, 08: 08'],
  ['an end before its start', '2027-03-03T06:00', '2027-03-02T07:00', '01: 03'],
])('an event of %s is shown on its days', (_, start, end, shown) => {
  const weeks = convertEventsToEntries([event(start, end)])
  const day = (date: number) => toCalendarDate(date).slice(-2)
  expect(
    weeks
      .map(({ entryDate, days }) => `${day(entryDate)}: ${days.map(({ date }) => day(date)).join(' ')}`)
      .join(', '),
  ).toBe(shown)
})

test('what goes on for days stands first, then the earliest', () => {
  const evening = event('2027-03-03T18:00', '2027-03-03T19:00')
  const morning = event('2027-03-03T06:00', '2027-03-03T07:00')
  const regatta = event('2027-03-03T08:00', '2027-03-05T20:00')
  expect(convertEventsToEntries([evening, morning, regatta])[0]?.days[0]?.events).toEqual([
    regatta,
    morning,
    evening,
  ])
})

test.each([
  ['2027-03-03T00:00', '2027-03-03T23:59:59', true, false],
  ['2027-03-03T00:00', '2027-03-03T23:59', false, false],
  ['2027-03-03T00:00', '2027-03-04T23:59:59', true, true],
  ['2027-03-03T09:00', '2027-03-04T09:00', false, true],
  ['2027-03-03T09:00', '2027-03-04T08:59', false, false],
])('from %s to %s: whole days %s, several days %s', (start, end, wholeDays, multiDay) => {
  expect([takesWholeDays(event(start, end)), isMultiDay(event(start, end))]).toEqual([wholeDays, multiDay])
})

const time = (text: string) => new Date(text).getTime()
const noon = time('2027-03-03T12:00')

test.each([
  ['2027-03-01', 'This Week, Mar 1 - 7'],
  ['2027-02-22', 'Last Week, Feb 22 - 28'],
  ['2027-03-08', 'Next Week, Mar 8 - 14'],
  ['2027-03-29', 'Mar 29 - Apr 4'],
  ['2027-12-27', 'Dec 27, 2027 - Jan 2, 2028'],
])('the week of %s is called %s', (monday, title) => {
  expect(weekTitle(time(`${monday}T00:00`), noon)).toBe(title)
})

test.each([
  ['2027-03-03T06:00', '2027-03-03T07:30', false, '6:00 AM - 7:30 AM'],
  ['2027-03-03T06:00', '2027-03-03T07:30', true, 'Today, Mar 3 | 6:00 AM - 7:30 AM'],
  ['2027-03-05T00:00', '2027-03-05T23:59:59', false, 'Friday, March 5'],
  ['2027-03-05T00:00', '2027-03-07T23:59:59', true, 'March 5 - 7'],
])('the time from %s to %s is written as a person would', (start, end, showDate, text) => {
  expect(eventTimeText(event(start, end), showDate, noon)).toBe(text)
})

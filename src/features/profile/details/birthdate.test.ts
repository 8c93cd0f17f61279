/*
 * Checks how typed birthdates are read and judged in three languages, and that a date written by
 * `compactDate` reads back as the same date.
 */
import { expect, test, vi } from 'vitest'
import { addDays, toCalendarDate } from '../../../lib/dates'
import { compactDate } from '../../../lib/dateTexts'
import { birthdateError, parseBirthdate } from './birthdate'

// The same text can be a day in one language and none in another: 31/12/1999 has no month 31 in
// en-US. Only en-GB puts the day first here; de-DE reads the month first.
test.each([
  ['en-US', '12/31/1999', '1999-12-31'],
  ['en-US', ' 2/9/2004 ', '2004-02-09'],
  ['en-US', '31/12/1999', undefined],
  ['en-US', '02/30/2004', undefined],
  ['en-US', '12/31/99', undefined],
  ['en-US', '2004', undefined],
  ['en-GB', '31/12/1999', '1999-12-31'],
  ['en-GB', '12/31/1999', undefined],
  ['de-DE', '12/31/1999', '1999-12-31'],
])('in %s, %j is %j', (language, text, date) => {
  vi.stubGlobal('navigator', { language })
  expect(parseBirthdate(text)).toBe(date)
  expect(birthdateError(text)).toBe(date ? undefined : 'Invalid format.')
  // Rows without a date send undefined through `compactDate`, and what it writes must not parse
  // either.
  expect(parseBirthdate(compactDate(date))).toBe(date)
})

test('nobody is born tomorrow', () => {
  // Today, at 0 days, is still allowed; tomorrow, at 1, is not.
  const errors = [0, 1].map((days) => birthdateError(compactDate(toCalendarDate(addDays(Date.now(), days)))))
  expect(errors).toEqual([undefined, 'Invalid format.'])
})

import { isExists } from 'date-fns'
import { type CalendarDate, toCalendarDate } from '../../../lib/dates'
import { isBritish } from '../../../lib/dateTexts'
import { now } from '../../../lib/now'

export const birthdateHint = (): string => (isBritish() ? 'dd/mm/yyyy' : 'mm/dd/yyyy')

/** Reads what `compactDate` writes, also without zeros in front; nothing when there is no such day. */
export function parseBirthdate(text: string): CalendarDate | undefined {
  const [, first = '', second = '', year = ''] = /^(\d\d?)\/(\d\d?)\/(\d{4})$/.exec(text.trim()) ?? []
  const [month, day] = isBritish() ? [second, first] : [first, second]
  if (!isExists(Number(year), Number(month) - 1, Number(day))) return undefined
  return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`
}

/** What is wrong with a typed date; nothing when somebody can be born on it, or it is empty. */
export function birthdateError(text: string): string | undefined {
  const date = parseBirthdate(text)
  const isValid = date ? date <= toCalendarDate(now()) : !text.trim()
  return isValid ? undefined : 'Invalid format.'
}

import { type CalendarDate, toCalendarDate } from '../../lib/dates'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { JournalResponse } from './journal'

/** Which check-ins are loaded together. */
export interface CheckInsPeriod {
  readonly range: TimeSeriesRange
  /** Whose; without one, the whole team's. */
  readonly userId?: number | undefined
  /** Of a team, how it felt and slept comes by itself, and its wins when somebody looks at them. */
  readonly areWins?: boolean
}

export const rangeKey = ({ start, end }: TimeSeriesRange): string => `${start}-${end}`

export const checkInsKey = ({ range, userId, areWins }: CheckInsPeriod): string =>
  `${rangeKey(range)}-${userId ?? (areWins ? 'wins' : 'team')}`

/** Whether something is of one of the days of a period. */
export function isWithin({ start, end }: TimeSeriesRange) {
  const [first, last] = [toCalendarDate(start), toCalendarDate(end)]
  return ({ date }: { readonly date: CalendarDate }): boolean => first <= date && date <= last
}

/** What a check-in says to one question, and whose it is. */
export type CheckIn = Pick<JournalResponse, 'uid' | 'questionId' | 'response' | 'date'>

/** The check-ins of a period, as far as they have come. */
export interface LoadedCheckIns {
  readonly period: CheckInsPeriod
  readonly checkIns: readonly CheckIn[]
  /** Whether more of them are on their way. */
  readonly isPart?: boolean
}

/** Whether both are of the same person, question and day: then the later one counts. */
export const isSameCheckIn = (one: CheckIn, other: CheckIn): boolean =>
  one.uid === other.uid && one.questionId === other.questionId && one.date === other.date

import { isSameDayAs, midnight, tomorrow } from '../../lib/dates'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { JournalResponse } from './journal'

/** Which answers are loaded together. */
export interface CheckInsPeriod {
  readonly range: TimeSeriesRange
  /** Whose; without one, the whole team's. */
  readonly userId?: number | undefined
}

export const checkInsKey = ({ range: { start, end }, userId }: CheckInsPeriod): string =>
  `${start}-${end}-${userId ?? 'team'}`

/** Somebody's answer to a question. */
export type CheckIn = Pick<JournalResponse, 'uid' | 'questionId' | 'response' | 'createdAt'>

/** The answers of a period, as far as they have come. */
export interface LoadedCheckIns {
  readonly period: CheckInsPeriod
  readonly checkIns: readonly CheckIn[]
  /** Whether more of them are on their way. */
  readonly isPart?: boolean
}

/** Whether both are the answer of the same person to the same question on the same day. */
export const isSameAnswer = (one: CheckIn, other: CheckIn): boolean =>
  one.uid === other.uid && one.questionId === other.questionId && isSameDayAs(one.createdAt, other.createdAt)

/**
 * Reads something of a time that is the same all day. A large team has a hundred thousand answers, mostly one day after
 * the other: it is worked out again only where another day begins.
 */
export function onceADay<Value>(read: (time: number) => Value): (time: number) => Value {
  let [begins, ends] = [Infinity, -Infinity]
  let value: Value
  return (time) => {
    if (time < begins || time >= ends) {
      begins = midnight(time)
      ends = tomorrow(time)
      value = read(time)
    }
    return value
  }
}

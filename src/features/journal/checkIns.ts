import { isSameDayAs } from '../../lib/dates'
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

/** What somebody answered to a question, and when. */
export type CheckIn = Pick<JournalResponse, 'uid' | 'questionId' | 'response' | 'createdAt'>

/** Whether both are the answer of the same person to the same question on the same day. */
export const isSameAnswer = (one: CheckIn, other: CheckIn): boolean =>
  one.uid === other.uid && one.questionId === other.questionId && isSameDayAs(one.createdAt, other.createdAt)

import type { TimeSeriesRange } from '../timeSeries/timeSeries'

/** Which answers are loaded together. */
export interface CheckInsPeriod {
  readonly range: TimeSeriesRange
  /** Of the signed-in user alone, also where they see the whole team's. */
  readonly onlyOwn?: boolean
}

export const checkInsKey = ({ range: { start, end }, onlyOwn }: CheckInsPeriod): string =>
  `${start}-${end}${onlyOwn ? '-own' : ''}`

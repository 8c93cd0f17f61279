import { useMemo } from 'react'
import { useToday } from '../../lib/useNow'
import { currentRange, type TimeSeriesFilter, type TimeSeriesRange } from './timeSeries'

/** The period of this kind that today belongs to, also when the day turns. */
export function useCurrentRange(filter: TimeSeriesFilter): TimeSeriesRange {
  const today = useToday()
  return useMemo(() => currentRange(filter, today), [filter, today])
}

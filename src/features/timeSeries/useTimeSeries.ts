import { useMemo, useState } from 'react'
import { endOfDay } from '../../lib/dates'
import { useToday } from '../../lib/useNow'
import { useAppSelector } from '../../store/hooks'
import { selectActiveCampaign } from '../campaign/campaignSelectors'
import { currentRange, type TimeSeriesFilter, type TimeSeriesRange } from './timeSeries'
import { stepRange } from './timeSeriesFilters'

export interface ShownTime {
  readonly timeSeries: TimeSeriesFilter
  readonly timeRange: TimeSeriesRange
  /** How many periods of this kind lie between it and the current one. */
  readonly stepsBack: number
  readonly onChosen: (timeSeries: TimeSeriesFilter, stepsBack: number) => void
}

/** The period that a page shows: this kind, until another is chosen. It goes on with the days. */
export function useTimeSeries(first: TimeSeriesFilter): ShownTime {
  const today = useToday()
  const campaign = useAppSelector(selectActiveCampaign)
  const [chosen, setChosen] = useState<Pick<ShownTime, 'timeSeries' | 'stepsBack'>>()
  // A campaign may have ended since it was chosen.
  const isThere = chosen?.timeSeries !== 'campaign' || campaign !== undefined
  const { timeSeries, stepsBack } = (isThere && chosen) || { timeSeries: first, stepsBack: 0 }
  const since = timeSeries === 'campaign' ? campaign?.start : undefined
  const timeRange = useMemo(
    () =>
      since === undefined
        ? stepRange(timeSeries, currentRange(timeSeries, today), -stepsBack)
        : { start: since, end: endOfDay(today) },
    [timeSeries, stepsBack, since, today],
  )
  return {
    timeSeries,
    timeRange,
    stepsBack,
    onChosen: (timeSeries, stepsBack) => setChosen({ timeSeries, stepsBack }),
  }
}

import { useMemo } from 'react'
import { useToday } from '../../lib/useNow'
import { useAppSelector } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { type SummariesPeriod, totalsOf } from '../summaries/summaries'
import { GetSummaries } from '../summaries/summariesOperations'
import { selectSummaries } from '../summaries/summariesSelectors'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { trainingBars } from './trainingBars'

/** One person's training in a period. */
export type TrainingPeriod = SummariesPeriod & { readonly uid: number }

const nothing: readonly WorkoutSummary[] = []

/** Somebody's training, as a chart shows it. */
export function useTraining(period: TrainingPeriod) {
  const loaded = useAppSelector((state) => selectSummaries(state, period))
  const { failure, reload } = useLoaded(GetSummaries, period)
  const { time, range } = period
  const { start, end } = range
  const summaries = loaded ?? nothing
  const today = useToday()
  const bars = useMemo(
    () => trainingBars(time, { start, end }, summaries, today),
    [time, start, end, summaries, today],
  )
  const totals = useMemo(() => loaded && totalsOf(loaded), [loaded])
  return {
    bars,
    totals,
    isLoading: !loaded && !failure,
    /** Why it isn't there. */
    failure: loaded ? undefined : failure?.message,
    reload,
  }
}

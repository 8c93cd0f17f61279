import { useMemo } from 'react'
import { useAppSelector, useFailure, usePending } from '../../store/hooks'
import type { TimeSeriesRange } from '../workouts/timeSeries'
import type { JournalResponse } from './journal'
import { ListJournalQuestions, ListJournalResponses } from './journalsOperations'
import { selectCheckIns } from './journalsSelectors'

export interface CheckIns {
  readonly responses: readonly JournalResponse[]
  /** Nothing is there yet, but it is on its way. */
  readonly isLoading: boolean
  /** Why nothing is there. */
  readonly failure: string | undefined
}

/** The answers of a period that are loaded: one person's, or everybody's. */
export function useCheckIns(range: TimeSeriesRange, userId: number | undefined): CheckIns {
  const loaded = useAppSelector((state) => selectCheckIns(state, { range }))
  const key = ListJournalResponses.pendingId({ range })
  const isPending = usePending(key, ListJournalQuestions)
  const failure = useFailure(key, ListJournalQuestions)
  const responses = useMemo(
    () => (loaded ?? []).filter(({ uid }) => userId === undefined || uid === userId),
    [loaded, userId],
  )
  return {
    responses,
    isLoading: isPending && responses.length === 0,
    failure: loaded || isPending ? undefined : failure?.message,
  }
}

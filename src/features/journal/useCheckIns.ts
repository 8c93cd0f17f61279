import { useMemo } from 'react'
import { useAppSelector, useFailure, usePending } from '../../store/hooks'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { JournalResponse } from './journal'
import { ListJournalQuestions, ListJournalResponses } from './journalsOperations'
import { selectCheckIns } from './journalsSelectors'

export interface CheckIns {
  readonly responses: readonly JournalResponse[]
  /** They, or the questions they answer, are on their way. */
  readonly isLoading: boolean
  /** Why they aren't there. */
  readonly failure: string | undefined
}

/** The answers of a period that are loaded: one person's, or everybody's. */
export function useCheckIns(range: TimeSeriesRange, userId: number | undefined): CheckIns {
  const loaded = useAppSelector((state) => selectCheckIns(state, { range }))
  const hasQuestions = useAppSelector(({ journal }) => journal.questions.length > 0)
  const key = ListJournalResponses.pendingId({ range })
  const isPending = usePending(key, ListJournalQuestions)
  const failure = useFailure(key, ListJournalQuestions)
  const responses = useMemo(
    () => (loaded ?? []).filter(({ uid }) => userId === undefined || uid === userId),
    [loaded, userId],
  )
  const isLoaded = loaded !== undefined && hasQuestions
  const message = isLoaded || isPending ? undefined : failure?.message
  return { responses, isLoading: !isLoaded && !message, failure: message }
}

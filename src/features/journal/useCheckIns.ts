import { useEffect, useMemo } from 'react'
import { useAppDispatch, useAppSelector, usePending } from '../../store/hooks'
import { allOf, useLoaded } from '../../store/useLoaded'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import type { CheckIn, CheckInsPeriod } from './checkIns'
import { ListJournalQuestions, ListJournalResponses, leavePeriod, ShowPeriod } from './journalsOperations'
import { selectLoadedCheckIns } from './journalsSelectors'

interface CheckIns {
  readonly responses: readonly CheckIn[]
  /** They, or their questions, are on their way: of a large team the first are there before the others. */
  readonly isLoading: boolean
  /** Why they aren't there. */
  readonly failure: string | undefined
  readonly reload: () => void
}

/**
 * The check-ins of a period: one person's, alone or among the team's, or everybody's. Of a team it is only how it felt
 * and slept, unless its wins are wanted, too.
 */
export function useCheckIns({ range, userId }: CheckInsPeriod, withWins = false): CheckIns {
  const own = useAppSelector((state) => selectLoadedCheckIns(state, { range, userId }))
  const team = useAppSelector((state) => selectLoadedCheckIns(state, { range }))
  const wins = useAppSelector((state) => selectLoadedCheckIns(state, { range, areWins: true }))
  const hasQuestions = useAppSelector(({ journal }) => journal.questions.length > 0)
  const areWinsDue = withWins && userId === undefined && team !== undefined && !team.isPart
  const { failure, reload } = allOf(
    useLoaded(ListJournalQuestions),
    useLoaded(ListJournalResponses, { range, userId }),
    useLoaded(ListJournalResponses, areWinsDue && { range, areWins: true }),
  )
  const isPending = usePending(ListJournalResponses.pendingId({ range, userId }), ListJournalQuestions)
  const { responses, isPart } = useMemo(() => {
    const isOwnThere = userId !== undefined && own !== undefined && !own.isPart
    const parts = isOwnThere ? [own] : withWins ? [team, wins] : [team]
    const all = parts.flatMap((part) => part?.checkIns ?? [])
    return {
      responses: userId === undefined || isOwnThere ? all : all.filter(({ uid }) => uid === userId),
      isPart: parts.some((part) => !part || part.isPart),
    }
  }, [own, team, wins, userId, withWins])
  const isLoaded = !isPart && hasQuestions
  const message = isLoaded || isPending ? undefined : failure?.message
  return { responses, isLoading: !isLoaded && !message, failure: message, reload }
}

/** Keeps everybody's check-ins of a period for as long as the page is there. */
export function usePeriodShown(range: TimeSeriesRange | undefined): void {
  const dispatch = useAppDispatch()
  const { start, end } = range ?? {}
  useEffect(() => {
    if (start === undefined || end === undefined) return
    dispatch(ShowPeriod({ start, end }))
    return () => dispatch(leavePeriod({ start, end }))
  }, [dispatch, start, end])
}

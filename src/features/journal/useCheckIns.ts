import { useMemo } from 'react'
import { useAppSelector, usePending } from '../../store/hooks'
import { allOf, useLoaded } from '../../store/useLoaded'
import type { CheckIn, CheckInsPeriod } from './checkIns'
import { ListJournalQuestions, ListJournalResponses } from './journalsOperations'
import { selectLoadedCheckIns } from './journalsSelectors'

interface CheckIns {
  readonly responses: readonly CheckIn[]
  /** They, or the questions they answer, are on their way: of a large team the first are there before the others. */
  readonly isLoading: boolean
  /** Why they aren't there. */
  readonly failure: string | undefined
  readonly reload: () => void
}

/** The answers of a period: one person's, alone or among the team's, or everybody's. */
export function useCheckIns({ range, userId }: CheckInsPeriod): CheckIns {
  const own = useAppSelector((state) => selectLoadedCheckIns(state, { range, userId }))
  const team = useAppSelector((state) => selectLoadedCheckIns(state, { range }))
  const hasQuestions = useAppSelector(({ journal }) => journal.questions.length > 0)
  const { failure, reload } = allOf(
    useLoaded(ListJournalQuestions),
    useLoaded(ListJournalResponses, { range, userId }),
  )
  const isPending = usePending(ListJournalResponses.pendingId({ range, userId }), ListJournalQuestions)
  const responses = useMemo(
    () => own?.checkIns ?? team?.checkIns.filter(({ uid }) => uid === userId),
    [own, team, userId],
  )
  const isLoaded = responses !== undefined && !(own ?? team)?.isPart && hasQuestions
  const message = isLoaded || isPending ? undefined : failure?.message
  return { responses: responses ?? nothing, isLoading: !isLoaded && !message, failure: message, reload }
}

const nothing: readonly CheckIn[] = []

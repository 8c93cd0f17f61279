import { useMemo } from 'react'
import { useAppSelector, usePending } from '../../store/hooks'
import { allOf, useLoaded } from '../../store/useLoaded'
import type { CheckIn, CheckInsPeriod } from './checkIns'
import { ListJournalQuestions, ListJournalResponses } from './journalsOperations'
import { selectCheckIns } from './journalsSelectors'

export interface CheckIns {
  readonly responses: readonly CheckIn[]
  /** They, or the questions they answer, are on their way. */
  readonly isLoading: boolean
  /** Why they aren't there. */
  readonly failure: string | undefined
  readonly reload: () => void
}

/** The answers of a period: one person's, alone or among the team's, or everybody's. */
export function useCheckIns({ range, userId }: CheckInsPeriod): CheckIns {
  const own = useAppSelector((state) => selectCheckIns(state, { range, userId }))
  const team = useAppSelector((state) => selectCheckIns(state, { range }))
  const hasQuestions = useAppSelector(({ journal }) => journal.questions.length > 0)
  const { failure, reload } = allOf(
    useLoaded(ListJournalQuestions),
    useLoaded(ListJournalResponses, { range, userId }),
  )
  const isPending = usePending(ListJournalResponses.pendingId({ range, userId }), ListJournalQuestions)
  const responses = useMemo(() => own ?? team?.filter(({ uid }) => uid === userId), [own, team, userId])
  const isLoaded = responses !== undefined && hasQuestions
  const message = isLoaded || isPending ? undefined : failure?.message
  return { responses: responses ?? nothing, isLoading: !isLoaded && !message, failure: message, reload }
}

const nothing: readonly CheckIn[] = []

import { useEffect, useRef } from 'react'
import { showToast } from '../../design/toasts/toast'
import { useIsOpen } from '../../design/useIsOpen'
import { reasonOf } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import { useAppDispatch } from '../../store/hooks'
import type { Submission } from './outbox'
import { DiscardSubmission, EnqueueOperation, type GivenSubmission, newSubmission } from './outboxOperations'

/**
 * Sends what a form holds, for a form that stays open until it is stored: `const submit = useSubmit('Error creating the
 * event')`. Returns what was stored, or nothing when that failed, of which a toast tells: in the gateway's words, if it
 * has refused. However often the text is changed before the next try, one record comes of it. What failed is kept on the
 * device until the form closes.
 */
export function useSubmit(failed?: string): (given: GivenSubmission) => Promise<unknown> {
  const dispatch = useAppDispatch()
  const isFormOpen = useIsOpen()
  const unsent = useRef<Submission>(undefined)
  useEffect(
    () => () => {
      if (unsent.current) dispatch(DiscardSubmission(unsent.current))
    },
    [dispatch],
  )

  return async (given) => {
    const submission = newSubmission({ ...given, id: unsent.current?.id ?? crypto.randomUUID() })
    unsent.current = undefined
    const result = await dispatch(EnqueueOperation({ submission, isFormOpen }))
    if (EnqueueOperation.fulfilled.match(result)) return result.payload
    const failure = toFailure(result.error)
    // After a sign-out nobody knows what became of it.
    if (failure.code === 'canceled' || !isFormOpen()) return undefined
    unsent.current = submission
    showToast(reasonOf(failure, failed ?? failure.message))
  }
}

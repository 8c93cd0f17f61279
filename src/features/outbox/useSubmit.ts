import { useRef } from 'react'
import { useIsOpen } from '../../design/useIsOpen'
import { useAppDispatch } from '../../store/hooks'
import type { Submission } from './outbox'
import { EnqueueOperation, type GivenSubmission, newSubmission } from './outboxOperations'

/**
 * Sends what a form holds, for a form that tells itself when that fails. The same sent once more is stored once; what was
 * changed meanwhile is another record.
 */
export function useSubmit(): (given: GivenSubmission) => Promise<unknown> {
  const dispatch = useAppDispatch()
  const isFormOpen = useIsOpen()
  const failed = useRef<Submission>(undefined)

  return async (given) => {
    const isSame = JSON.stringify(failed.current?.info) === JSON.stringify(given.info)
    const submission = (isSame && failed.current) || newSubmission(given)
    failed.current = submission
    const stored = await dispatch(EnqueueOperation({ submission, isFormOpen })).unwrap()
    failed.current = undefined
    return stored
  }
}

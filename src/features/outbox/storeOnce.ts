import { createAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { OperationContext } from '../../store/operation'
import type { Sender, Sending, Submission, SubmissionOf, SubmissionParent } from './outbox'

/** Notes what becomes of a submission at the gateway. */
export const ChangeSubmission = createAction<
  { readonly id: string } & Partial<
    Pick<SubmissionOf<SubmissionParent>, 'requestId' | 'unanswered' | 'stored'>
  >
>('ChangeSubmission')

/**
 * Stores a submission, and gives what was stored. An earlier try may have arrived in other words, though its answer was
 * lost: what it made is changed, not made a second time.
 */
export async function storeOnce(
  submission: Submission,
  { rewrite = {}, ...sender }: Sender<SubmissionParent>,
  { getState, dispatch }: Pick<OperationContext, 'getState' | 'dispatch'>,
): Promise<unknown> {
  const { id, requestId = id, type, info, stored } = submission
  const tries: readonly Submission['info'][] = submission.unanswered ?? []
  const others = tries.filter((words) => !isSame(words, info))
  const { change, fixed } = rewrite
  const run = (sending: Sending) => dispatch(sending).unwrap()
  // A change says what is to be, whatever has arrived of it: what its author thought better of isn't sent again.
  if (type === 'update') return run(sender.send({ ...submission, unanswered: others }))

  const send = (words: Submission['info']) => run(sender.send({ ...submission, id: requestId, info: words }))
  const sendOn = (words: Submission['info']) =>
    change && stored ? run(change({ ...submission, info: words }, stored.record)) : send(words)
  const [unanswered] = tries
  if (unanswered === undefined || others.length === 0) return sendOn(info)

  const before = getState()
  const isNew = stored === undefined
  const canChange = change && isSame(fixed?.(unanswered), fixed?.(info))
  // Of a new record the gateway gives the earlier one, whatever this try says.
  const words = isNew && canChange ? info : unanswered
  const earlier = await sendOn(words).catch((error) => {
    // The earlier one is deleted by now, or was refused. New words that are refused say nothing of it.
    if (words === info && toFailure(error).code !== 'notFound') throw error
    return unlessAnswered(error)
  })
  if (earlier !== undefined && !(isNew && rewrite.isListed?.(before, earlier))) {
    if (canChange) {
      dispatch(ChangeSubmission({ id, stored: { record: earlier }, unanswered: undefined }))
      return run(change(submission, earlier))
    }
    if (rewrite.delete) await run(rewrite.delete(earlier)).catch(unlessAnswered)
  }
  const next = { requestId: crypto.randomUUID(), stored: undefined, unanswered: undefined }
  dispatch(ChangeSubmission({ id, ...next }))
  return run(sender.send({ ...submission, id: next.requestId }))
}

export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** For what may be refused, or gone already. */
function unlessAnswered(error: unknown): undefined {
  if (isUnreachable(toFailure(error))) throw error
}

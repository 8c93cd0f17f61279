import { createAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { toFailure } from '../../store/failures'
import type { OperationContext } from '../../store/operation'
import type { Sender, Sending, Submission, SubmissionOf, SubmissionParent } from './outbox'
import { selectSubmission } from './outboxSelectors'

/** Notes what becomes of a submission at the gateway. */
export const ChangeSubmission = createAction<
  { readonly id: string } & Partial<
    Pick<SubmissionOf<SubmissionParent>, 'requestId' | 'unanswered' | 'stored'>
  >
>('ChangeSubmission')

type Context = Pick<OperationContext, 'getState' | 'dispatch'>

/** Stores a submission, whatever has arrived of its earlier tries whose answers were lost, and gives what was stored. */
export const storeOnce = (
  submission: Submission,
  sender: Sender<SubmissionParent>,
  context: Context,
): Promise<unknown> =>
  submission.type === 'update'
    ? storeChange(submission, sender, context)
    : noteLoss(submission, context, storeNew(submission, sender, context))

/** A change says what is to be. What its author has thought better of isn't sent again. */
async function storeChange(
  submission: Submission,
  { send, takeBack }: Sender<SubmissionParent>,
  context: Context,
): Promise<unknown> {
  const { dispatch } = context
  const { id, info } = submission
  const undoing = takeBack?.(submission)
  if (undoing) await dispatch(undoing).unwrap()
  const tries: readonly Submission['info'][] = (!undoing && submission.unanswered) || []
  // By its id the gateway knows the last try, which mustn't be made once more when others have changed the record since.
  const isRepeated = !undoing && (tries.length === 0 || isSame(tries.at(-1), info))
  const { requestId = id } = isRepeated ? submission : { requestId: crypto.randomUUID() }
  dispatch(ChangeSubmission({ id, requestId, unanswered: tries }))
  const unanswered = tries.filter((words) => !isSame(words, info))
  return noteLoss(submission, context, dispatch(send({ ...submission, id: requestId, unanswered })).unwrap())
}

/** What an earlier try made in other words is changed, not made a second time. */
async function storeNew(
  submission: Submission,
  { rewrite = {}, ...sender }: Sender<SubmissionParent>,
  { getState, dispatch }: Context,
): Promise<unknown> {
  const { id, requestId = id, info, stored } = submission
  const tries: readonly Submission['info'][] = submission.unanswered ?? []
  const { change, fixed } = rewrite
  const run = (sending: Sending) => dispatch(sending).unwrap()
  const send = (words: Submission['info']) => run(sender.send({ ...submission, id: requestId, info: words }))
  const sendOn = (words: Submission['info']) =>
    change && stored ? run(change({ ...submission, info: words }, stored.record)) : send(words)
  const [unanswered] = tries
  if (unanswered === undefined || tries.every((words) => isSame(words, info))) return sendOn(info)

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

/** Until an answer comes, these words may be stored, or those of the tries before. */
async function noteLoss(
  { id, info }: Submission,
  { getState, dispatch }: Context,
  storing: Promise<unknown>,
): Promise<unknown> {
  try {
    return await storing
  } catch (error) {
    const { unanswered = [] } = selectSubmission(getState(), id) ?? {}
    if (isUnreachable(toFailure(error)) && !isSame(unanswered.at(-1), info))
      dispatch(ChangeSubmission({ id, unanswered: [...unanswered, info] }))
    throw error
  }
}

export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** For what may be refused, or gone already. */
function unlessAnswered(error: unknown): undefined {
  if (isUnreachable(toFailure(error))) throw error
}

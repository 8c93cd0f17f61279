import { createAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { TaskQueues } from '../../lib/taskQueue'
import { toFailure } from '../../store/failures'
import type { OperationContext } from '../../store/operation'
import { answerOf, type Sender, type SubmissionOf, type Tries } from './outbox'

/** Notes what is known of a submission's tries. */
export const ChangeSubmission = createAction<{ readonly id: string } & Tries>('ChangeSubmission')

type Context = Pick<OperationContext, 'getState' | 'dispatch'>

const changes = new TaskQueues()

/** Changes of one record are made one after the other: a slow call that takes one back mustn't undo the next. */
export const inOrder = <Result>({ type, parent, parentId }: SubmissionOf, change: () => Promise<Result>) =>
  type === 'create' ? change() : changes.enqueue(`${parent} ${parentId}`, change)

/**
 * Stores a submission once, as its author said it last, and gives what was stored.
 *
 * Mostly that is one call. When its answer is lost, nobody knows whether it has arrived. So the next try has the same
 * id, the idempotency key, by which the gateway gives its answer again instead of storing it twice.
 *
 * It does so whatever that try says. So when the form was corrected in between, `settleNew` or `settleChange` first sees to
 * what may be stored of the earlier words.
 */
export async function storeOnce(
  submission: SubmissionOf,
  sender: Sender,
  context: Context,
): Promise<unknown> {
  const { id, type, info, unanswered = [] } = submission
  if (unanswered.every((words) => isSame(words, info))) return send(submission, sender, context)
  const settle = type === 'create' ? settleNew : settleChange
  const tries = await settle(submission, sender, context)
  context.dispatch(ChangeSubmission({ id, ...tries }))
  return send({ ...submission, ...tries }, sender, context)
}

/** Makes one try. Without an answer its words may be stored, or those of the tries before. */
async function send(submission: SubmissionOf, sender: Sender, { dispatch }: Context): Promise<unknown> {
  const { id, requestId = id, info, unanswered: tries = [], stored } = submission
  const unanswered = tries.filter((words) => !isSame(words, info))
  const sending =
    sender.change && stored
      ? sender.change(submission, stored.record)
      : sender.send({ ...submission, id: requestId, unanswered })
  try {
    return await dispatch(answerOf(sending))
  } catch (error) {
    if (isUnreachable(toFailure(error)) && !isSame(tries.at(-1), info))
      dispatch(ChangeSubmission({ id, unanswered: [...tries, info] }))
    throw error
  }
}

/** Finds the record that an earlier try has made: `send` then changes it. Where it can't, it is deleted and made anew. */
async function settleNew(submission: SubmissionOf, sender: Sender, context: Context): Promise<Tries> {
  const { info, unanswered: [first = info] = [], stored } = submission
  const { change, fixed } = sender
  const before = context.getState()
  const canChange = change !== undefined && isSame(fixed?.(first, before), fixed?.(info, before))
  // Gives the earlier record, or makes it if none has arrived: at once in the new words, where it can have them.
  const words = canChange ? info : first
  const record = await send({ ...submission, info: words }, sender, context).catch((error) => {
    // The earlier one is deleted by now, or was refused. New words that are refused say nothing of it.
    if (canChange && toFailure(error).code !== 'notFound') throw error
    return unlessAnswered(error)
  })
  if (record !== undefined && (stored || !sender.isListed?.(before, record))) {
    if (canChange) return { stored: { record }, unanswered: undefined }
    if (sender.delete) await context.dispatch(answerOf(sender.delete(record))).catch(unlessAnswered)
  }
  return { requestId: crypto.randomUUID(), stored: undefined, unanswered: undefined }
}

/**
 * Has a change made anew, under another id, and compared with all that may be stored by now: see `baseOf`. In the same
 * words as last time it keeps its id, for it mustn't be made once more when others have changed the record since.
 */
async function settleChange(submission: SubmissionOf, sender: Sender, context: Context): Promise<Tries> {
  const { info, unanswered } = submission
  if (isSame(unanswered?.at(-1), info)) return {}
  const undoing = sender.undo?.(submission)
  if (undoing) await context.dispatch(answerOf(undoing))
  return { requestId: crypto.randomUUID(), unanswered: undoing ? undefined : unanswered }
}

export const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** For what may be refused, or gone already. */
function unlessAnswered(error: unknown): undefined {
  if (isUnreachable(toFailure(error))) throw error
}

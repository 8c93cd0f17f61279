import { isUnreachable } from '../../lib/failure'
import { second } from '../../lib/spans'
import { wait } from '../../lib/wait'
import { toFailure } from '../../store/failures'
import type { App } from './askAbout'
import { answerOf, type Sender, type SubmissionOf, senderOf } from './outbox'
import { selectDiscarded } from './outboxSelectors'
import { inOrder, storeOnce } from './storeOnce'

/** No team has this number. */
const nowhere = -1

/** How soon it is tried again where there was no way to the gateway, in milliseconds. */
const nextTry = 10 * second

/** Takes back what its author has given up, in case it has arrived though no answer came. Ends once that is settled. */
export async function takeBack(id: string, app: App): Promise<void> {
  while (true) {
    const submission = selectDiscarded(app.getState(), id)
    const sender = submission && senderOf(submission, app.extra.services)
    if (!sender) return
    try {
      return await (submission.type === 'update' ? restore : remove)(submission, sender, app)
    } catch (error) {
      const failure = toFailure(error)
      // Refused, it isn't there.
      if (!isUnreachable(failure) && failure.code !== 'canceled') return
      await wait(nextTry)
    }
  }
}

/** Saves a change as its form began. */
async function restore(submission: SubmissionOf, sender: Sender, { getState, dispatch }: App) {
  await inOrder(submission, async () => {
    // By its turn the next change may have taken it over.
    const info = selectDiscarded(getState(), submission.id) && sender.begun?.(submission.info, dispatch)
    if (info) await storeOnce({ ...submission, info }, sender, { getState, dispatch })
  })
}

/** Deletes a new record. Only the answer to an earlier try names it. */
async function remove(submission: SubmissionOf, sender: Sender, { getState, dispatch }: App) {
  const { id, requestId = id, info, stored } = submission
  if (!sender.delete || !(stored || sender.blank)) return
  const before = getState()
  const blank = { ...submission, id: requestId, groupId: nowhere, info: sender.blank?.(info) ?? info }
  const record = stored ? stored.record : await dispatch(answerOf(sender.send(blank)))
  // One that stood in a list beside the form wasn't meant any more.
  if (!sender.isListed?.(before, record)) await dispatch(answerOf(sender.delete(record)))
}

import { TaskQueues } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { selectAccountId } from '../auth/authSelectors'
import { isUnderWay, type Submission, talkOf, titleOf } from './outbox'
import {
  askWhetherToTryAgain,
  DiscardSubmission,
  EnqueueOperation,
  RestoreSubmission,
} from './outboxOperations'
import { selectSubmission, selectSubmissions } from './outboxSelectors'

/** The app, as a listener has it. */
export interface App {
  readonly getState: () => AppState
  readonly dispatch: AppDispatch
  readonly extra: StoreExtra
}

/** What failed together comes up so soon, in milliseconds: at a start, one after the other. */
const gathering = 300

/**
 * Asks what is to become of something that failed, and of all that failed in the same talk. If nobody says, it stays until
 * something else fails there, or for the next start.
 */
export function createQuestions() {
  const questions = new TaskQueues()
  const asked = new WeakSet<Submission>()
  return (submission: Submission, reason: string, { getState, dispatch, extra }: App): Promise<void> => {
    const talk = talkOf(submission, extra.services)
    return questions.enqueue(talk, async () => {
      await wait(gathering)
      const [first, ...others] = selectSubmissions(getState()).filter(
        (each) => !isUnderWay(each) && talkOf(each, extra.services) === talk,
      )
      if (!first) return
      const failed = [first, ...others] as const
      if (failed.every((each) => asked.has(each))) return
      for (const each of failed) asked.add(each)
      const uid = selectAccountId(getState())
      const tryAgain = await askWhetherToTryAgain(titleOf(failed), reason, false)
      if (tryAgain === null || selectAccountId(getState()) !== uid) return
      for (const each of failed) {
        // Meanwhile a list may have told that it is there after all.
        const hasArrived = !selectSubmission(getState(), each.id)
        if (tryAgain && !hasArrived) dispatch(EnqueueOperation({ submission: each }))
        if (!tryAgain && hasArrived) dispatch(RestoreSubmission(each))
        if (!tryAgain) dispatch(DiscardSubmission(each))
      }
    })
  }
}

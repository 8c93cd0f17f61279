import { wait } from '../../lib/wait'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { countedNames, isInTalkOf, isUnderWay, type Sender, type Submission, titleOf } from './outbox'
import { askWhetherToTryAgain, DiscardSubmission, EnqueueOperation } from './outboxOperations'
import { selectSubmission, selectSubmissions } from './outboxSelectors'

/** The app, as a listener has it. */
export interface App {
  readonly getState: () => AppState
  readonly dispatch: AppDispatch
  readonly extra: StoreExtra
}

export const senderOf = ({ parent }: Submission, { services }: StoreExtra) =>
  services.senders[parent] as Sender | undefined

/**
 * Asks what is to become of something that failed, and of what failed with it in the same talk. If nobody says, it stays
 * for the next start.
 */
export function createQuestions() {
  /** The talks about which somebody is being asked. */
  const asked = new Set<string>()
  return async (
    submission: Submission,
    reason: string,
    { getState, dispatch, extra }: App,
  ): Promise<void> => {
    const { talkOf, failed: title } = senderOf(submission, extra) ?? {}
    const talk = talkOf?.(submission) ?? submission.id
    if (asked.has(talk)) return
    asked.add(talk)
    // What waited behind it fails in the same moment.
    await wait(0)
    const isMeant = talkOf ? isInTalkOf(submission, talkOf) : ({ id }: Submission) => id === submission.id
    const failed = selectSubmissions(getState()).filter((each) => !isUnderWay(each) && isMeant(each))
    const [first, second] = failed
    if (first) {
      const titleOfAll = second ? `Your ${countedNames(failed)} could not be sent` : titleOf(first, title)
      const answer = await askWhetherToTryAgain(titleOfAll, reason, false)
      for (const { id } of failed) {
        const latest = selectSubmission(getState(), id)
        if (answer === null || !latest || isUnderWay(latest)) continue
        dispatch(answer ? EnqueueOperation({ submission: latest }) : DiscardSubmission(latest))
      }
    }
    asked.delete(talk)
  }
}

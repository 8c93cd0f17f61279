import { wait } from '../../lib/wait'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { selectAccountId } from '../auth/authSelectors'
import { countedNames, isInTalkOf, isUnderWay, type Sender, type Submission, titleOf } from './outbox'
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

export const senderOf = ({ parent }: Submission, { services }: StoreExtra) =>
  services.senders[parent] as Sender | undefined

/** What failed together comes up so soon, in milliseconds: at a start, one after the other. */
const gathering = 300

/**
 * Asks what is to become of something that failed, and of what failed with it in the same talk. If nobody says, it stays
 * for the next start.
 */
export function createQuestions() {
  /** The talks about which somebody is being asked. */
  const asked = new Set<string>()
  return async function askAbout(submission: Submission, reason: string, app: App): Promise<void> {
    const { getState, dispatch } = app
    const { talkOf, failed: title } = senderOf(submission, app.extra) ?? {}
    const talk = talkOf?.(submission) ?? submission.id
    if (asked.has(talk)) return
    asked.add(talk)
    await wait(gathering)
    const isMeant = talkOf ? isInTalkOf(submission, talkOf) : ({ id }: Submission) => id === submission.id
    const find = () => selectSubmissions(getState()).filter((each) => !isUnderWay(each) && isMeant(each))
    const failed = find()
    const [first, second] = failed
    if (!first) return void asked.delete(talk)
    const titleOfAll = second ? `Your ${countedNames(failed)} could not be sent` : titleOf(first, title)
    const uid = selectAccountId(getState())
    const answer = await askWhetherToTryAgain(titleOfAll, reason, false)
    asked.delete(talk)
    if (selectAccountId(getState()) !== uid) return
    for (const each of failed) {
      const hasArrived = !selectSubmission(getState(), each.id)
      // Meanwhile a list may have told that it is there after all: then it is taken back.
      if (answer === false && hasArrived) dispatch(RestoreSubmission(each))
      if (answer === false) dispatch(DiscardSubmission(each))
      if (answer && !hasArrived) dispatch(EnqueueOperation({ submission: each }))
    }
    const next = find().find(({ id }) => !failed.some((each) => each.id === id))
    if (next) await askAbout(next, reason, app)
  }
}

import { wait } from '../../lib/wait'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { countedNames, isInTalkOf, isUnderWay, type Sender, type Submission, titleOf } from './outbox'
import { askWhetherToTryAgain, DiscardSubmission, EnqueueOperation } from './outboxOperations'
import { selectSubmissions } from './outboxSelectors'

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
    const answer = await askWhetherToTryAgain(titleOfAll, reason, false)
    asked.delete(talk)
    const latest = find()
    const wasAsked = ({ id }: Submission) => failed.some((each) => each.id === id)
    if (answer !== null)
      for (const each of latest.filter(wasAsked))
        dispatch(answer ? EnqueueOperation({ submission: each }) : DiscardSubmission(each))
    const next = latest.find((each) => !wasAsked(each))
    if (next) await askAbout(next, reason, app)
  }
}

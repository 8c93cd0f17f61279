import { createAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { now } from '../../lib/now'
import { minute, second } from '../../lib/spans'
import { wait } from '../../lib/wait'
import { toFailure } from '../../store/failures'
import { type OperationContext, operation } from '../../store/operation'
import { until } from '../../store/until'
import type { FileData } from '../files/file'
import { retryUpload } from '../files/filesOperations'
import { areUploaded, selectFile } from '../files/filesSelectors'
import { isForgotten, isUnderWay, type Sender, type Submission, senderOf, talkOf, titleOf } from './outbox'
import { selectSubmission, selectSubmissions } from './outboxSelectors'
import { inOrder, storeOnce } from './storeOnce'

type Given<Queued> = Queued extends Submission
  ? Omit<Queued, 'id' | 'status' | 'createdAt'> & { readonly id?: string }
  : never

export type GivenSubmission = Given<Submission>

export const newSubmission = (given: GivenSubmission): Submission =>
  ({ id: crypto.randomUUID(), ...given, status: 'pending', createdAt: now() }) as Submission

interface EnqueueArgs {
  readonly submission: Submission
  /** Whether its form is still there to return to. Otherwise only the outbox has what was written. */
  readonly isFormOpen?: () => boolean
}

export const StartSubmission = createAction<{ readonly id: string }>('StartSubmission')
/** Ends a submission that has arrived after all. */
export const FinishSubmission = createAction<{ readonly id: string }>('FinishSubmission')
/** Gives up a submission that couldn't be sent or saved. */
export const DiscardSubmission = createAction<{ readonly id: string }>('DiscardSubmission')
/** Puts back a submission that had failed when the app was last open. */
export const RestoreSubmission = createAction<Submission>('RestoreSubmission')
/** Looks for submissions that another window left when it was closed. */
export const ResumeSubmissions = createAction('ResumeSubmissions')

/**
 * Sends something as soon as its files are uploaded, while whoever wrote it goes on:
 *
 *     void dispatch(EnqueueOperation({ submission: newSubmission({ parent: 'comment', … }) }))
 *
 * Its feature's card says how. It waits on the device until it is stored or its author discards it, and goes on by itself
 * when the app is opened again. Sent again under the same id, it takes its own place: in the outbox and at the gateway.
 */
export const EnqueueOperation = operation(
  'EnqueueOperation',
  async ({ submission, isFormOpen = () => false }: EnqueueArgs, context) => {
    const { id } = submission
    const sender = senderOf(submission, context.services)
    if (!sender) throw new Error('Nobody sends this')
    while (true) {
      try {
        return await sendInTurn(id, sender, isFormOpen, context)
      } catch (error) {
        const { code, message } = toFailure(error)
        const hasForm = isFormOpen()
        // Its form says so, or a listener asks about all that failed in the talk.
        if (code === 'canceled' || sender.talkOf || (hasForm && !sender.asksOverForm)) throw error
        const tryAgain = await askWhetherToTryAgain(titleOf([submission]), message, hasForm)
        if (tryAgain === null && !hasForm) await wait(pause)
        else if (!tryAgain) {
          if (!hasForm) context.dispatch(DiscardSubmission({ id }))
          throw givenUp()
        }
      }
    }
  },
  // The operation asks by itself, and a listener tells of what stands as "Not sent".
  { pendingId: ({ submission: { id } }) => `EnqueueOperation-${id}`, failure: 'nobody' },
)

/** The time until the next try when somebody looked away from the question, in milliseconds. */
const pause = minute

const givenUp = () => new DOMException('It was given up', 'AbortError')

/** How soon something is tried again where there was no way to the gateway, and for how long, in milliseconds. */
const nextTry = 3 * second
const longestTry = minute

/**
 * Sends something once its turn has come. Without a network it waits for one. Where there is no way to the gateway it is
 * tried for a while, unless its form is open: whoever waits there hears of it at once.
 */
async function sendInTurn(id: string, sender: Sender, isFormOpen: () => boolean, context: OperationContext) {
  const { getState, dispatch } = context
  let triedFor = 0
  while (true) {
    await takeTurn(id, context)
    const submission = selectSubmission(getState(), id)
    // Its author may have signed out while it waited.
    if (!submission) throw givenUp()
    const begun = now()
    try {
      await upload(submission.files, context)
      dispatch(StartSubmission({ id }))
      return await inOrder(submission, () => storeOnce(submission, sender, context))
    } catch (error) {
      const failure = toFailure(error)
      if (failure.code === 'canceled') throw error
      if (getState().isConnected) {
        // However long that took, there is another try: the phone may have slept meanwhile, or sent a large file.
        triedFor += Math.min(now() - begun, longestTry / 2) + nextTry
        if (!isUnreachable(failure) || isFormOpen() || triedFor >= longestTry) throw error
        await wait(nextTry)
      } else await until(context, ({ isConnected }) => isConnected)
      if (isForgotten(submission)) throw error
    }
  }
}

/**
 * Waits until all that its author said before in the same talk has arrived, pictures included. If that found no way to the
 * gateway, this fails with it: read alone, it may say something else.
 */
async function takeTurn(id: string, context: OperationContext) {
  const { getState, services } = context
  const submission = selectSubmission(getState(), id)
  if (!submission) return
  const talk = talkOf(submission, services)
  const all = selectSubmissions(getState())
  const earlier = all
    .slice(0, all.indexOf(submission))
    .filter((each) => isUnderWay(each) && talkOf(each, services) === talk)
  const unsent = () => earlier.flatMap((each) => selectSubmission(getState(), each.id) ?? [])
  await until(context, () => !unsent().some(isUnderWay))
  const failure = unsent().find(({ failure }) => failure && isUnreachable(failure))?.failure
  if (failure) throw Object.assign(new Error(failure.message), failure)
}

const isOnItsWay = (file: FileData | undefined) => file?.status === 'none' || file?.status === 'uploading'

/** Waits for the uploads that are under way, and starts again what has failed. */
async function upload(files: readonly string[], context: Pick<OperationContext, 'getState' | 'dispatch'>) {
  const { getState, dispatch } = context
  await until(context, (state) => !files.some((id) => isOnItsWay(selectFile(state, id))))
  const missing = files.filter((fileId) => !areUploaded(getState(), [fileId]))
  const uploads = await Promise.allSettled(missing.map((fileId) => dispatch(retryUpload(fileId))))
  const errors = uploads.flatMap((each) => (each.status === 'rejected' ? [each.reason as unknown] : []))
  if (errors.length === 0) return
  // What is refused may be sent without that file: its author hears of it at once.
  const notUploaded = Object.assign(new Error('A file could not be uploaded.'), { code: 'notUploaded' })
  throw errors.find((error) => isUnreachable(toFailure(error))) ?? notUploaded
}

/** Asks what is to become of a failed submission. Only "Discard" gives it up, not "back" or a press beside it. */
export async function askWhetherToTryAgain(title: string, reason: string, hasForm: boolean) {
  const { showHXDialog } = await import('../../design/dialogs/HXDialog')
  return showHXDialog({
    title,
    bodyText: reason,
    acceptText: 'Try Again',
    denyText: hasForm ? 'Cancel' : 'Discard',
  })
}

import { createAction } from '@reduxjs/toolkit'
import { isUnreachable } from '../../lib/failure'
import { now } from '../../lib/now'
import { minute } from '../../lib/spans'
import { TaskQueues } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import { toFailure } from '../../store/failures'
import { type OperationContext, operation } from '../../store/operation'
import { until } from '../../store/until'
import type { FileData } from '../files/file'
import { retryUpload } from '../files/filesOperations'
import { areUploaded, selectFile } from '../files/filesSelectors'
import { isForgotten, type Sender, type Submission } from './outbox'
import { selectSubmission } from './outboxSelectors'
import { storeOnce } from './storeOnce'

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

const talks = new TaskQueues()

/** The longest time that a message waits for the one before it: a word needn't wait for a long video. */
const longestTurn = minute

/** How soon a talk is tried again where there was no way to the gateway, in milliseconds. */
const nextTry = 3000

/** Says something in a talk after all that was written there before it, pictures included. */
async function inTurn(talk: string, say: () => Promise<unknown>, { getState }: OperationContext) {
  let isOver = false
  /** A minute, not counting the time without a network. */
  async function patience() {
    do await wait(longestTurn)
    while (!getState().isConnected)
    isOver = true
  }
  async function sayAtLast(): Promise<unknown> {
    try {
      return await say()
    } catch (error) {
      if (isOver || !isUnreachable(toFailure(error))) throw error
      await wait(nextTry)
      return sayAtLast()
    }
  }
  const { said } = await talks.enqueue(talk, async () => {
    const said = sayAtLast()
    await Promise.race([said, patience()])
    return { said }
  })
  return said
}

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
  async ({ submission: { id, parent }, isFormOpen = () => false }: EnqueueArgs, context) => {
    const { getState, services, dispatch } = context
    const sender = services.senders[parent] as Sender | undefined
    if (!sender) throw new Error('Nobody sends this')
    while (true) {
      const submission = selectSubmission(getState(), id)
      if (!submission) throw new DOMException('It was given up', 'AbortError')
      const send = async () => {
        // Its author may have signed out while it waited.
        if (!selectSubmission(getState(), id)) throw new DOMException('It was given up', 'AbortError')
        await upload(submission.files, context)
        dispatch(StartSubmission({ id }))
        return storeOnce(submission, sender, context)
      }
      try {
        return await (sender.talkOf ? inTurn(sender.talkOf(submission), send, context) : send())
      } catch (error) {
        const { code, message } = toFailure(error)
        if (code === 'canceled' || !sender.failed || (sender.isToldByForm && isFormOpen())) throw error
        if (!getState().isConnected) {
          await until(context, ({ isConnected }) => isConnected)
          if (!isForgotten(submission)) continue
        }
        const hasForm = isFormOpen()
        const answer = await askWhetherToTryAgain(sender.failed, message, hasForm)
        if (answer === true) continue
        if (answer === false && !hasForm) dispatch(DiscardSubmission({ id }))
        if (answer === false || hasForm) throw new DOMException(message, 'AbortError')
        await wait(pause)
      }
    }
  },
  // The operation asks by itself, and a listener tells of what stands as "Not sent".
  { pendingId: ({ submission: { id } }) => `EnqueueOperation-${id}`, failure: 'nobody' },
)

/** The time until the next try when somebody looked away from the question, in milliseconds. */
const pause = minute

/** The code of a failure that its author can do something about: without that file it may be sent. */
export const notUploaded = 'notUploaded'

const isOnItsWay = (file: FileData | undefined) => file?.status === 'none' || file?.status === 'uploading'

/** Waits for the uploads that are under way, and starts again what has failed. */
async function upload(files: readonly string[], context: Pick<OperationContext, 'getState' | 'dispatch'>) {
  const { getState, dispatch } = context
  await until(context, (state) => !files.some((id) => isOnItsWay(selectFile(state, id))))
  const missing = files.filter((fileId) => !areUploaded(getState(), [fileId]))
  const uploads = await Promise.allSettled(missing.map((fileId) => dispatch(retryUpload(fileId))))
  if (uploads.some(({ status }) => status === 'rejected'))
    throw Object.assign(new Error('A file could not be uploaded.'), { code: notUploaded })
}

/** Asks what is to become of a failed submission. Only "Discard" gives it up: "back" or a press beside is no answer. */
export async function askWhetherToTryAgain(title: string, reason: string, hasForm: boolean) {
  const { showHXDialog } = await import('../../design/dialogs/HXDialog')
  return showHXDialog({
    title,
    bodyText: reason,
    acceptText: 'Try Again',
    denyText: hasForm ? 'Cancel' : 'Discard',
  })
}

import { addListener, createAction } from '@reduxjs/toolkit'
import { now } from '../../lib/now'
import { TaskQueues } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import { toFailure } from '../../store/failures'
import { operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch } from '../../store/types'
import type { FileData } from '../files/file'
import { retryUpload } from '../files/filesOperations'
import { areUploaded, selectFile } from '../files/filesSelectors'
import type { Sender, Submission, SubmissionParent } from './outbox'
import { selectSubmission } from './outboxSelectors'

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
/** Gives up what couldn't be sent or saved. */
export const DiscardSubmission = createAction<{ readonly id: string }>('DiscardSubmission')
/** Puts back what had failed when the app was last open. */
export const RestoreSubmission = createAction<Submission>('RestoreSubmission')
/** Looks for what another window left that was closed meanwhile. */
export const ResumeSubmissions = createAction('ResumeSubmissions')

const talks = new TaskQueues()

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
  async ({ submission: { id }, isFormOpen = () => false }: EnqueueArgs, { getState, services, dispatch }) => {
    const submission = selectSubmission(getState(), id)
    const sender = submission && (services.senders[submission.parent] as Sender<SubmissionParent> | undefined)
    if (!sender) throw new Error('Nobody sends this')
    while (true) {
      try {
        await upload(submission.files, getState, dispatch)
        dispatch(StartSubmission({ id }))
        const send = () => dispatch(sender.send(submission)).unwrap()
        return await (sender.talkOf ? talks.enqueue(sender.talkOf(submission), send) : send())
      } catch (error) {
        const { code, message } = toFailure(error)
        const isTold = sender.isToldByForm && isFormOpen()
        if (isTold && code !== 'canceled') dispatch(DiscardSubmission({ id }))
        if (code === 'canceled' || isTold || !sender.failed) throw error
        if (!getState().isConnected) {
          await until(({ isConnected }) => isConnected, getState, dispatch)
          continue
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
  // It asks; of what stands as "Not sent" a listener tells.
  { pendingId: ({ submission: { id } }) => `EnqueueOperation-${id}`, failure: 'nobody' },
)

/** For whoever looks away from the question, in milliseconds. */
const pause = 60_000

const isOnItsWay = (file: FileData | undefined) => file?.status === 'none' || file?.status === 'uploading'

/** Waits for the uploads that are under way, and starts again what has failed. */
async function upload(files: readonly string[], getState: () => AppState, dispatch: AppDispatch) {
  await until((state) => !files.some((id) => isOnItsWay(selectFile(state, id))), getState, dispatch)
  const missing = files.filter((fileId) => !areUploaded(getState(), [fileId]))
  const uploads = await Promise.allSettled(missing.map((fileId) => dispatch(retryUpload(fileId))))
  if (uploads.some(({ status }) => status === 'rejected')) throw new Error('A file could not be uploaded.')
}

/** Waits for a state. Ends with the operation when somebody signs out. */
function until(isWanted: (state: AppState) => boolean, getState: () => AppState, dispatch: AppDispatch) {
  if (isWanted(getState())) return undefined
  return new Promise<void>((resolve) => {
    const stop = dispatch(
      addListener({
        predicate: (_, state) => isWanted(state as AppState),
        effect() {
          stop()
          resolve()
        },
      }),
    ) as unknown as () => void
  })
}

/** Only who says "Discard" gives something up: a press beside the question is no answer, nor is "back". */
export async function askWhetherToTryAgain(title: string, reason: string, hasForm: boolean) {
  const { showHXDialog } = await import('../../design/dialogs/HXDialog')
  return showHXDialog({
    title,
    bodyText: reason,
    acceptText: 'Try Again',
    denyText: hasForm ? 'Cancel' : 'Discard',
  })
}

import { addListener, createAction } from '@reduxjs/toolkit'
import { now } from '../../lib/now'
import { operation } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import type { FileData } from '../files/file'
import { retryUpload } from '../files/filesOperations'
import { areUploaded, selectFile } from '../files/filesSelectors'
import type { Submission, SubmissionParent } from './outbox'

type Given<Queued> = Queued extends Submission ? Omit<Queued, 'id' | 'status' | 'createdAt'> : never

/** Its id is a UUID, by which the gateway can know a second try of the same. */
export const newSubmission = (given: Given<Submission>): Submission =>
  ({ ...given, id: crypto.randomUUID(), status: 'pending', createdAt: now() }) as Submission

interface EnqueueArgs {
  readonly submission: Submission
  /** What is to happen once the files are there: `CreateComment({ … })`. It finds their addresses in the state. */
  readonly start: (
    dispatch: AppDispatch,
    getState: () => AppState,
    extra: StoreExtra,
  ) => { unwrap(): Promise<unknown> }
}

export const StartSubmission = createAction<{ readonly id: string }>('StartSubmission')
/** Gives up what couldn't be sent or saved. */
export const DiscardSubmission = createAction<{ readonly id: string }>('DiscardSubmission')

/**
 * Sends something as soon as its files are uploaded, while whoever wrote it goes on. The uploads have to be under way:
 *
 *     const submission = newSubmission({ parent: 'comment', type: 'create', groupId, info, files: [fileId] })
 *     void dispatch(EnqueueOperation({ submission, start: CreateComment({ info }) }))
 *
 * A second one with the same submission takes its place, for another try. What `start` answers is the result.
 */
export const EnqueueOperation = operation(
  'EnqueueOperation',
  async ({ submission: { id, parent, files }, start }: EnqueueArgs, { getState, dispatch }) => {
    while (!areUploaded(getState(), files)) {
      await uploadsEnded(files, getState, dispatch)
      // They go with whoever signs out.
      if (!files.every((fileId) => selectFile(getState(), fileId))) throw new Error('The files are gone')
      const failed = files.filter((fileId) => !areUploaded(getState(), [fileId]))
      if (failed.length > 0 && !(await wantsAnotherTry(parent))) throw new Error('The upload failed')
      await Promise.allSettled(failed.map((fileId) => dispatch(retryUpload(fileId))))
    }
    dispatch(StartSubmission({ id }))
    return dispatch(start).unwrap()
  },
  // Uploads ask, and what was started reports its failures itself.
  { pendingId: ({ submission: { id } }) => `EnqueueOperation-${id}`, failure: 'page' },
)

const isOnItsWay = (file: FileData | undefined) => file?.status === 'none' || file?.status === 'uploading'

/** Waits until no upload is on its way any more. */
function uploadsEnded(files: readonly string[], getState: () => AppState, dispatch: AppDispatch) {
  const haveEnded = (state: AppState) => !files.some((fileId) => isOnItsWay(selectFile(state, fileId)))
  if (haveEnded(getState())) return undefined
  return new Promise<void>((resolve) => {
    const stop = dispatch(
      addListener({
        predicate: (_, state) => haveEnded(state as AppState),
        effect() {
          stop()
          resolve()
        },
      }),
    ) as unknown as () => void
  })
}

const names: Readonly<Record<SubmissionParent, string>> = {
  announcement: 'post',
  workout: 'workout',
  message: 'message',
  comment: 'comment',
}

/** Otherwise what somebody wrote would wait for ever, without a word. A press beside the question gives nothing up. */
async function wantsAnotherTry(parent: SubmissionParent): Promise<boolean> {
  const { showHXDialog } = await import('../../design/dialogs/HXDialog')
  const answer = await showHXDialog({
    title: 'Upload failed',
    bodyText: `A file of your ${names[parent]} could not be uploaded. Try again?`,
    acceptText: 'Try Again',
    denyText: 'Cancel',
  })
  return answer !== false
}

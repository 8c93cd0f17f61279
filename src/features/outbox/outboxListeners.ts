import { TaskQueue } from '../../lib/taskQueue'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { DeleteAccount } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import type { FileData } from '../files/file'
import { SetFile } from '../files/filesOperations'
import { selectFile } from '../files/filesSelectors'
import { isUnderWay, type Submission } from './outbox'
import { DiscardSubmission, EnqueueOperation, RestoreSubmission } from './outboxOperations'
import { selectSubmission, selectSubmissions } from './outboxSelectors'

/** What the device keeps of a submission: enough to go on with it when the app is opened again. */
interface Kept {
  readonly submission: Submission
  readonly files: readonly { readonly file: FileData; readonly content?: Blob | undefined }[]
}

interface App {
  readonly getState: () => AppState
  readonly dispatch: AppDispatch
  readonly extra: StoreExtra
}

export const outboxListeners: Listeners = (listen) => {
  const changes = new TaskQueue()

  /** Lets the device follow what becomes of a submission. */
  async function follow(id: string, { getState, extra: { services } }: App) {
    const uid = selectAccountId(getState())
    await changes.enqueue(async () => {
      // What a sign-out interrupted stays for its author.
      if (uid === undefined || selectAccountId(getState()) !== uid) return
      const submission = selectSubmission(getState(), id)
      // One that failed and isn't shown as such is back in its form.
      const isKept = submission && (isUnderWay(submission) || !services.senders[submission.parent]?.failed)
      if (isKept) await services.keepsakes.put(uid, id, await keptOf(submission, getState()))
      else await services.keepsakes.delete(uid, id)
    })
  }
  for (const actionCreator of [
    EnqueueOperation.pending,
    EnqueueOperation.fulfilled,
    EnqueueOperation.rejected,
  ] as const)
    listen({ actionCreator, effect: ({ meta }, app) => follow(meta.arg.submission.id, app) })
  listen({
    actionCreator: DiscardSubmission,
    effect({ payload }, { getState, extra: { services } }) {
      const uid = selectAccountId(getState())
      if (uid !== undefined) return changes.enqueue(() => services.keepsakes.delete(uid, payload.id))
    },
  })

  listen({
    predicate: hasSignedIn,
    effect: (_, { getState, dispatch, extra: { services } }) =>
      changes.enqueue(async () => {
        const uid = selectAccountId(getState())
        if (uid === undefined) return
        const kept = (await services.keepsakes.list(uid)) as readonly Kept[]
        if (selectAccountId(getState()) === uid) for (const each of kept) goOn(each, { getState, dispatch })
      }),
  })

  listen({
    actionCreator: DeleteAccount.fulfilled,
    effect(_, { getState, dispatch }) {
      for (const submission of selectSubmissions(getState())) dispatch(DiscardSubmission(submission))
    },
  })
}

async function keptOf(submission: Submission, state: AppState): Promise<Kept> {
  const files = submission.files.flatMap((fileId) => selectFile(state, fileId) ?? [])
  const contentOf = async ({ url, path }: FileData) => (url || !path ? undefined : (await fetch(path)).blob())
  return {
    submission,
    files: await Promise.all(files.map(async (file) => ({ file, content: await contentOf(file) }))),
  }
}

/** What was on its way goes on by itself; what had failed is shown so again. */
function goOn({ submission, files }: Kept, { getState, dispatch }: Pick<App, 'getState' | 'dispatch'>) {
  if (selectSubmission(getState(), submission.id)) return
  for (const { file, content } of files) {
    const path = content && URL.createObjectURL(content)
    dispatch(SetFile(path ? { ...file, path, progress: 0, status: 'failed' } : file))
  }
  if (isUnderWay(submission)) void dispatch(EnqueueOperation({ submission }))
  else dispatch(RestoreSubmission(submission))
}

import { isFulfilled } from '@reduxjs/toolkit'
import { isGone, isUnreachable } from '../../lib/failure'
import { minute } from '../../lib/spans'
import { TaskQueue } from '../../lib/taskQueue'
import { wait } from '../../lib/wait'
import { toFailure } from '../../store/failures'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { DeleteAccount } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import type { FileData } from '../files/file'
import { SetFile } from '../files/filesOperations'
import { selectFile } from '../files/filesSelectors'
import { currentVersion, type Kept, migrated } from './olderSubmissions'
import { answerOf, failureOf, isForgotten, isUnderWay, type Sender, type Submission } from './outbox'
import {
  askWhetherToTryAgain,
  DiscardSubmission,
  EnqueueOperation,
  FinishSubmission,
  RestoreSubmission,
  ResumeSubmissions,
} from './outboxOperations'
import { selectSubmission, selectSubmissions } from './outboxSelectors'
import { ChangeSubmission } from './storeOnce'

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
      // A submission that a sign-out interrupted stays for its author.
      if (uid === undefined || selectAccountId(getState()) !== uid) return
      const submission = selectSubmission(getState(), id)
      if (!submission) return services.unsentStore.delete(uid, id)
      void services.unsentStore.takeInHand(id)
      await services.unsentStore.put(uid, id, await keptOf(submission, getState()))
    })
  }
  for (const actionCreator of [
    EnqueueOperation.pending,
    EnqueueOperation.fulfilled,
    EnqueueOperation.rejected,
  ] as const)
    listen({ actionCreator, effect: ({ meta }, app) => follow(meta.arg.submission.id, app) })
  for (const actionCreator of [ChangeSubmission, FinishSubmission] as const)
    listen({ actionCreator, effect: ({ payload }, app) => follow(payload.id, app) })
  listen({
    actionCreator: DiscardSubmission,
    async effect({ payload }, app) {
      const submission = selectSubmission(app.getOriginalState(), payload.id)
      const uid = selectAccountId(app.getState())
      if (uid === undefined) return
      await changes.enqueue(() => app.extra.services.unsentStore.delete(uid, payload.id))
      if (submission?.unanswered !== undefined) await takeBack(submission, app)
    },
  })

  // Of what seemed to have failed a list may tell that it is there. A form may have other words for it by now.
  listen({
    predicate: (action, { outbox }) => isFulfilled(action) && outbox.submissions.some(isUnanswered),
    effect(_, { getState, dispatch, extra }) {
      for (const submission of selectSubmissions(getState()).filter(isUnanswered)) {
        const { trace, change } = senderOf(submission, extra) ?? {}
        if (!change && trace?.find(getState(), submission)) dispatch(FinishSubmission(submission))
      }
    },
  })

  listen({
    actionCreator: EnqueueOperation.rejected,
    async effect({ meta, error: { code = '', message = '' } }, app) {
      const submission = selectSubmission(app.getState(), meta.arg.submission.id)
      // A form tells of it, or has asked already.
      if (!submission || code === 'canceled' || meta.arg.isFormOpen?.()) return
      // A post that was deleted doesn't show what was written below it, nor does a team that one has left.
      if (isGone(submission.failure)) return askAbout(submission, message, app)
      const failure = { code, message: `${failureOf(submission)}. ${message}` }
      app.extra.failures.report(failure, 'toast', meta.requestId)
    },
  })

  listen({
    predicate: (action, now, before) => hasSignedIn(action, now, before) || ResumeSubmissions.match(action),
    async effect(_, app) {
      const { getState, extra } = app
      const { unsentStore } = extra.services
      const uid = selectAccountId(getState())
      if (uid === undefined) return
      const list = () => changes.enqueue(() => unsentStore.list(uid) as Promise<readonly Kept[]>)
      const kept = (await list()).toSorted(
        (one, other) => one.submission.createdAt - other.submission.createdAt,
      )
      await Promise.all(
        kept.map(async ({ submission: { id } }) => {
          await unsentStore.takeInHand(id)
          // The window that had it may have sent it, or its author given it up there.
          const latest = (await list()).find(({ submission }) => submission.id === id)
          const submission = latest && (await migrated(latest, extra.services))
          if (!submission || selectAccountId(getState()) !== uid) return
          if (submission !== 'unknown') return goOn({ ...latest, submission }, app)
          extra.failures.report({ message: notKnown }, 'dialog', id)
          await changes.enqueue(() => unsentStore.delete(uid, id))
        }),
      )
    },
  })

  listen({
    actionCreator: DeleteAccount.fulfilled,
    effect(_, { getState, dispatch }) {
      for (const submission of selectSubmissions(getState())) dispatch(DiscardSubmission(submission))
    },
  })
}

const notKnown = 'Something that you wrote in another version of the app can’t be sent any more.'

const isUnanswered = (submission: Submission) =>
  submission.unanswered !== undefined && submission.type === 'create' && !isUnderWay(submission)

const senderOf = ({ parent }: Submission, { services }: StoreExtra) =>
  services.senders[parent] as Sender | undefined

/** Deletes what was given up, in case it has arrived. */
async function takeBack(submission: Submission, { getState, dispatch, extra }: App) {
  const sender = senderOf(submission, extra)
  if (!sender?.trace || submission.type === 'update') return
  try {
    await dispatch(answerOf(sender.trace.load(submission)))
    const record = sender.trace.find(getState(), submission)
    if (record && sender.delete) await dispatch(answerOf(sender.delete(record)))
  } catch (error) {
    if (!isUnreachable(toFailure(error))) return
    await wait(minute)
    await takeBack(submission, { getState, dispatch, extra })
  }
}

async function keptOf(submission: Submission, state: AppState): Promise<Kept> {
  const files = submission.files.flatMap((fileId) => selectFile(state, fileId) ?? [])
  const contentOf = async ({ url, path }: FileData) => (url || !path ? undefined : (await fetch(path)).blob())
  return {
    version: currentVersion,
    submission,
    files: await Promise.all(files.map(async (file) => ({ file, content: await contentOf(file) }))),
  }
}

/** Goes on with a kept submission. One that had failed is shown so again, or its author is asked about it. */
async function goOn({ submission, files }: Kept, app: App) {
  const { getState, dispatch, extra } = app
  if (selectSubmission(getState(), submission.id)) return
  for (const { file, content } of files) {
    const path = content && URL.createObjectURL(content)
    dispatch(SetFile(path ? { ...file, path, progress: 0, status: 'failed' } : file))
  }
  if (isUnderWay(submission) && !isForgotten(submission)) return dispatch(EnqueueOperation({ submission }))
  dispatch(RestoreSubmission({ ...submission, status: 'error' }))
  if (isGone(submission.failure)) await askAbout(submission, submission.failure?.message ?? '', app)
  else if (extra.services.senders[submission.parent]?.failed)
    await askAbout(submission, 'The app was closed before you tried again.', app)
}

/** Asks what is to become of something that failed and isn't shown. It stays for the next start if nobody says. */
async function askAbout(submission: Submission, reason: string, { getState, dispatch, extra }: App) {
  const title = extra.services.senders[submission.parent]?.failed ?? failureOf(submission)
  const answer = await askWhetherToTryAgain(title, reason, false)
  if (answer === null || !selectSubmission(getState(), submission.id)) return
  dispatch(answer ? EnqueueOperation({ submission }) : DiscardSubmission(submission))
}

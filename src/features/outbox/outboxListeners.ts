import { isFulfilled } from '@reduxjs/toolkit'
import { isGone } from '../../lib/failure'
import { TaskQueue } from '../../lib/taskQueue'
import type { Listeners } from '../../store/listeners'
import type { AppState } from '../../store/state'
import { DeleteAccount } from '../auth/authOperations'
import { hasSignedIn, selectAccountId } from '../auth/authSelectors'
import type { FileData } from '../files/file'
import { SetFile } from '../files/filesOperations'
import { selectFile } from '../files/filesSelectors'
import { type App, createQuestions } from './askAbout'
import { currentVersion, type Kept, migrated } from './olderSubmissions'
import { isForgotten, isUnderWay, type Submission, senderOf } from './outbox'
import {
  DiscardSubmission,
  EnqueueOperation,
  FinishSubmission,
  RestoreSubmission,
  ResumeSubmissions,
} from './outboxOperations'
import { selectDiscarded, selectSubmissions } from './outboxSelectors'
import { ChangeSubmission } from './storeOnce'
import { takeBack } from './takeBack'

export const outboxListeners: Listeners = (listen) => {
  const changes = new TaskQueue()
  const askAbout = createQuestions()

  /** Changes what the device keeps for whoever is signed in. What a sign-out interrupted stays for its author. */
  async function change({ getState }: App, act: (uid: number) => Promise<unknown> | undefined) {
    const uid = selectAccountId(getState())
    await changes.enqueue(async () => {
      if (uid !== undefined && selectAccountId(getState()) === uid) await act(uid)
    })
  }

  /** Keeps what becomes of a submission. */
  const keep = (id: string, app: App) =>
    change(app, async (uid) => {
      const submission = findKnown(app, id)
      if (!submission) return
      const { unsentStore } = app.extra.services
      void unsentStore.takeInHand(id)
      await unsentStore.put(uid, id, await keptOf(submission, app.getState()))
    })
  const forget = (id: string, app: App) =>
    change(app, (uid) => app.extra.services.unsentStore.delete(uid, id))

  for (const actionCreator of [EnqueueOperation.pending, EnqueueOperation.rejected] as const)
    listen({ actionCreator, effect: ({ meta }, app) => keep(meta.arg.submission.id, app) })
  listen({ actionCreator: ChangeSubmission, effect: ({ payload }, app) => keep(payload.id, app) })
  listen({
    actionCreator: EnqueueOperation.fulfilled,
    effect: ({ meta }, app) => forget(meta.arg.submission.id, app),
  })
  listen({ actionCreator: FinishSubmission, effect: ({ payload }, app) => forget(payload.id, app) })

  listen({
    actionCreator: DiscardSubmission,
    async effect({ payload }, app) {
      if (selectDiscarded(app.getState(), payload.id)) {
        await keep(payload.id, app)
        await takeBack(payload.id, app)
      }
      app.dispatch(FinishSubmission(payload))
    },
  })

  // Of what seemed to have failed a list may tell that it is there.
  listen({
    predicate: (action, { outbox }) => isFulfilled(action) && outbox.submissions.some(isUnanswered),
    effect(_, { getState, dispatch, extra }) {
      for (const submission of selectSubmissions(getState()).filter(isUnanswered)) {
        const isShown = senderOf(submission, extra.services)?.isShown?.(getState(), submission)
        if (isShown) dispatch(FinishSubmission(submission))
      }
    },
  })

  listen({
    actionCreator: EnqueueOperation.rejected,
    async effect({ meta: { arg }, error: { code, message = '' } }, app) {
      // A form tells of it, or has asked already.
      if (code !== 'canceled' && !arg.isFormOpen?.()) await askAbout(arg.submission, message, app)
    },
  })

  /** Goes on with a kept submission. One that had failed is shown so again, or its author is asked about it. */
  async function goOn({ submission, files }: Kept, app: App) {
    const { dispatch } = app
    if (findKnown(app, submission.id)) return
    for (const { file, content } of files) {
      const path = content && URL.createObjectURL(content)
      // Where the page found it before the reload, nothing is any more.
      dispatch(SetFile({ ...file, path, ...(path && { progress: 0, status: 'failed' }) }))
    }
    if (isUnderWay(submission) && !isForgotten(submission)) return dispatch(EnqueueOperation({ submission }))
    dispatch(RestoreSubmission({ ...submission, status: 'error' }))
    if (submission.status === 'discarded') return dispatch(DiscardSubmission(submission))
    const { failure } = submission
    await askAbout(submission, (isGone(failure) && failure?.message) || notTried, app)
  }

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

const notTried = 'The app was closed before you tried again.'
const notKnown = 'Something that you wrote in another version of the app can’t be sent any more.'

const findKnown = ({ getState }: App, id: string) =>
  getState().outbox.submissions.find((submission) => submission.id === id)

const isUnanswered = (submission: Submission) =>
  submission.unanswered !== undefined && submission.type === 'create' && submission.status === 'error'

async function keptOf(submission: Submission, state: AppState): Promise<Kept> {
  const files = submission.files.flatMap((fileId) => selectFile(state, fileId) ?? [])
  const contentOf = async ({ url, path }: FileData) => (url || !path ? undefined : (await fetch(path)).blob())
  return {
    version: currentVersion,
    submission,
    files: await Promise.all(files.map(async (file) => ({ file, content: await contentOf(file) }))),
  }
}

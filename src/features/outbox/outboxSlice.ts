import { createReducer, type Draft } from '@reduxjs/toolkit'
import { toFailure } from '../../store/failures'
import type { Submission } from './outbox'
import {
  DiscardSubmission,
  EnqueueOperation,
  FinishSubmission,
  RestoreSubmission,
  StartSubmission,
} from './outboxOperations'
import { ChangeSubmission } from './storeOnce'

/** The submissions that are on their way or have failed, in the order in which they were written. */
export interface OutboxState {
  readonly submissions: readonly Submission[]
  /** What was given up after an answer was lost: it may have arrived, and is being taken back. */
  readonly discarded: readonly Submission[]
}

const empty: OutboxState = { submissions: [], discarded: [] }

function change({ submissions }: Draft<OutboxState>, id: string, changes: object) {
  const submission = submissions.find((other) => other.id === id)
  if (submission) Object.assign(submission, changes)
}

const isOther = (id: string) => (submission: { readonly id: string }) => submission.id !== id

function remove(state: Draft<OutboxState>, id: string) {
  state.submissions = state.submissions.filter(isOther(id))
  state.discarded = state.discarded.filter(isOther(id))
}

type Changed = Pick<Submission, 'parent' | 'parentId'>

/** Whether both change the same record. */
const isSameChange = (one: Changed) => (other: Changed) =>
  one.parentId !== undefined && one.parentId === other.parentId && one.parent === other.parent

export const outboxReducer = createReducer(empty, (builder) =>
  builder
    .addCase(EnqueueOperation.pending, (state, { meta }) => {
      const { submissions } = state
      const { submission } = meta.arg
      const index = submissions.findIndex(({ id }) => id === submission.id)
      // What was given up of an earlier change is taken back by this one.
      const discarded = state.discarded.find(isSameChange(submission))
      const known = submissions[index] ?? submission
      const { requestId, unanswered = discarded?.unanswered, stored } = known
      if (discarded) state.discarded = state.discarded.filter(isOther(discarded.id))
      const queued = { ...submission, requestId, unanswered, stored, failure: undefined, status: 'pending' }
      submissions.splice(index < 0 ? submissions.length : index, 1, queued as Draft<Submission>)
    })
    .addCase(RestoreSubmission, ({ submissions }, { payload }) => {
      submissions.push(payload as Draft<Submission>)
    })
    .addCase(StartSubmission, (state, { payload: { id } }) => change(state, id, { status: 'inProgress' }))
    .addCase(ChangeSubmission, (state, { payload: { id, ...changes } }) => change(state, id, changes))
    .addCase(EnqueueOperation.fulfilled, (state, { meta }) => remove(state, meta.arg.submission.id))
    .addCase(FinishSubmission, (state, { payload: { id } }) => remove(state, id))
    .addCase(DiscardSubmission, (state, { payload: { id } }) => {
      const given = state.submissions.find((submission) => submission.id === id)
      remove(state, id)
      if (!given?.unanswered && !given?.stored) return
      const next = state.submissions.find(isSameChange(given))
      if (next) Object.assign(next, { unanswered: [...(given.unanswered ?? []), ...(next.unanswered ?? [])] })
      else state.discarded.push(given)
    })
    .addCase(EnqueueOperation.rejected, (state, { meta, error }) =>
      change(state, meta.arg.submission.id, { status: 'error', failure: toFailure(error) }),
    ),
)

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
}

const empty: OutboxState = { submissions: [] }

function change({ submissions }: Draft<OutboxState>, id: string, changes: object) {
  const submission = submissions.find((other) => other.id === id)
  if (submission) Object.assign(submission, changes)
}

function remove(state: Draft<OutboxState>, id: string) {
  state.submissions = state.submissions.filter((submission) => submission.id !== id)
}

export const outboxReducer = createReducer(empty, (builder) =>
  builder
    .addCase(EnqueueOperation.pending, ({ submissions }, { meta }) => {
      const { submission } = meta.arg
      const index = submissions.findIndex(({ id }) => id === submission.id)
      const { requestId, unanswered, stored } = submissions[index] ?? submission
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
    .addCase(DiscardSubmission, (state, { payload: { id } }) => remove(state, id))
    .addCase(EnqueueOperation.rejected, (state, { meta, error }) =>
      change(state, meta.arg.submission.id, { status: 'error', failure: toFailure(error) }),
    ),
)

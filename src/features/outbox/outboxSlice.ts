import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { Submission } from './outbox'
import { DiscardSubmission, EnqueueOperation, StartSubmission } from './outboxOperations'

/** What waits for its uploads, and what failed, in the order in which it was written. */
export interface OutboxState {
  readonly submissions: readonly Submission[]
}

const empty: OutboxState = { submissions: [] }

function setStatus({ submissions }: Draft<OutboxState>, id: string, status: Submission['status']) {
  const submission = submissions.find((other) => other.id === id)
  if (submission) submission.status = status
}

function remove(state: Draft<OutboxState>, id: string) {
  state.submissions = state.submissions.filter((submission) => submission.id !== id)
}

export const outboxReducer = createReducer(empty, (builder) =>
  builder
    .addCase(EnqueueOperation.pending, ({ submissions }, { meta }) => {
      const submission = { ...meta.arg.submission, status: 'pending' } as Draft<Submission>
      const index = submissions.findIndex(({ id }) => id === submission.id)
      submissions.splice(index < 0 ? submissions.length : index, 1, submission)
    })
    .addCase(StartSubmission, (state, { payload: { id } }) => setStatus(state, id, 'inProgress'))
    .addCase(EnqueueOperation.fulfilled, (state, { meta }) => remove(state, meta.arg.submission.id))
    .addCase(DiscardSubmission, (state, { payload: { id } }) => remove(state, id))
    .addCase(EnqueueOperation.rejected, (state, { meta }) =>
      setStatus(state, meta.arg.submission.id, 'error'),
    ),
)

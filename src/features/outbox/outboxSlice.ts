import { createReducer, type Draft, original } from '@reduxjs/toolkit'
import type { Submission } from './outbox'
import { DiscardSubmission, EnqueueOperation, RestoreSubmission, StartSubmission } from './outboxOperations'

/** What is on its way, and what failed, in the order in which it was written. */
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
      const { submission } = meta.arg
      const index = submissions.findIndex(({ id }) => id === submission.id)
      const earlier = submissions[index] && original(submissions[index])
      const isRewritten = submission.isRewritten || (earlier && earlier.info !== submission.info)
      const queued = { ...submission, ...(isRewritten && { isRewritten }), status: 'pending' } as const
      submissions.splice(index < 0 ? submissions.length : index, 1, queued as Draft<Submission>)
    })
    .addCase(RestoreSubmission, ({ submissions }, { payload }) => {
      submissions.push(payload as Draft<Submission>)
    })
    .addCase(StartSubmission, (state, { payload: { id } }) => setStatus(state, id, 'inProgress'))
    .addCase(EnqueueOperation.fulfilled, (state, { meta }) => remove(state, meta.arg.submission.id))
    .addCase(DiscardSubmission, (state, { payload: { id } }) => remove(state, id))
    .addCase(EnqueueOperation.rejected, (state, { meta }) =>
      setStatus(state, meta.arg.submission.id, 'error'),
    ),
)

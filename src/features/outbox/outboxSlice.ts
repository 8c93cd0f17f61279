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

/** What somebody wrote and the gateway may not have, in the order in which it was written. */
export interface OutboxState {
  readonly submissions: readonly Submission[]
}

/** Notes what becomes of a submission. One that was discarded stays so. */
function change({ submissions }: Draft<OutboxState>, id: string, changes: object) {
  const submission = submissions.find((other) => other.id === id)
  if (submission && submission.status !== 'discarded') Object.assign(submission, changes)
}

function remove(state: Draft<OutboxState>, id: string) {
  state.submissions = state.submissions.filter((submission) => submission.id !== id)
}

type Changed = Pick<Submission, 'parent' | 'parentId'>

/** Whether both change the same record. */
const isSameChange = (one: Changed) => (other: Changed) =>
  one.parentId !== undefined && one.parentId === other.parentId && one.parent === other.parent

export const outboxReducer = createReducer<OutboxState>({ submissions: [] }, (builder) =>
  builder
    .addCase(EnqueueOperation.pending, (state, { meta }) => {
      const { submission } = meta.arg
      const isMeant = isSameChange(submission)
      // What was given up of an earlier change is taken back by this one.
      const discarded = state.submissions.find((other) => other.status === 'discarded' && isMeant(other))
      if (discarded) remove(state, discarded.id)
      const { submissions } = state
      const index = submissions.findIndex(({ id }) => id === submission.id)
      const { requestId, unanswered = discarded?.unanswered, stored } = submissions[index] ?? submission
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
      if (!given?.unanswered && !given?.stored) return remove(state, id)
      const next = state.submissions.find((other) => other !== given && isSameChange(given)(other))
      if (next) {
        Object.assign(next, { unanswered: [...(given.unanswered ?? []), ...(next.unanswered ?? [])] })
        remove(state, id)
      } else given.status = 'discarded'
    })
    .addCase(EnqueueOperation.rejected, (state, { meta, error }) =>
      change(state, meta.arg.submission.id, { status: 'error', failure: toFailure(error) }),
    ),
)

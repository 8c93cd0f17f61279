import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { Operation } from './queue'
import { DiscardOperation, EnqueueOperation, StartOperation } from './queueOperations'

/** What waits for its uploads, and what failed, in the order in which it was written. */
export interface OperationsState {
  readonly operations: readonly Operation[]
}

const empty: OperationsState = { operations: [] }

function setStatus({ operations }: Draft<OperationsState>, id: string, status: Operation['status']) {
  const operation = operations.find((other) => other.id === id)
  if (operation) operation.status = status
}

function remove(state: Draft<OperationsState>, id: string) {
  state.operations = state.operations.filter((operation) => operation.id !== id)
}

export const operationsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(EnqueueOperation.pending, ({ operations }, { meta }) => {
      const operation = { ...meta.arg.operation, status: 'pending' } as Draft<Operation>
      const index = operations.findIndex(({ id }) => id === operation.id)
      operations.splice(index < 0 ? operations.length : index, 1, operation)
    })
    .addCase(StartOperation, (state, { payload: { id } }) => setStatus(state, id, 'inProgress'))
    .addCase(EnqueueOperation.fulfilled, (state, { meta }) => remove(state, meta.arg.operation.id))
    .addCase(DiscardOperation, (state, { payload: { id } }) => remove(state, id))
    .addCase(EnqueueOperation.rejected, (state, { meta }) =>
      setStatus(state, meta.arg.operation.id, 'error'),
    ),
)

import { createReducer } from '@reduxjs/toolkit'
import { type EngagementSummary, engagementsKey } from './engagement'
import { ListEngagements } from './engagementsOperations'

export interface EngagementsState {
  /** By `engagementsKey`. */
  readonly userEngagements: Readonly<Record<string, readonly EngagementSummary[]>>
}

const empty: EngagementsState = { userEngagements: {} }

export const engagementsReducer = createReducer(empty, (builder) =>
  builder.addCase(ListEngagements.fulfilled, (state, { payload, meta }) => {
    state.userEngagements[engagementsKey(meta.arg)] = payload
  }),
)

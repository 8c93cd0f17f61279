import { createReducer } from '@reduxjs/toolkit'
import { noTeam } from '../groups/group'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { type SummariesPeriod, summariesKey } from './summaries'
import { GetSummaries } from './summariesOperations'

interface LoadedPeriod {
  readonly period: SummariesPeriod
  readonly summaries: readonly WorkoutSummary[]
}

/** The loaded periods, by team and `summariesKey`. */
export type SummariesState = Readonly<Record<number, Readonly<Record<string, LoadedPeriod>>>>

export const summariesReducer = createReducer<SummariesState>({}, (builder) =>
  builder.addCase(GetSummaries.fulfilled, (state, { payload: { groupId = noTeam, summaries }, meta }) => {
    state[groupId] = { ...state[groupId], [summariesKey(meta.arg)]: { period: meta.arg, summaries } }
  }),
)

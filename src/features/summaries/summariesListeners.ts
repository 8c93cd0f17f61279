import { isAnyOf } from '@reduxjs/toolkit'
import type { Listeners } from '../../store/listeners'
import { currentRange } from '../timeSeries/timeSeries'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import type { SummariesPeriod } from './summaries'
import { GetSummaries } from './summariesOperations'
import { selectSummaries } from './summariesSelectors'

export const summariesListeners: Listeners = (listen) =>
  // What is on the screens by default counts a new workout at once; a campaign sees to its own.
  listen({
    matcher: isAnyOf(CreateWorkout.fulfilled, UpdateWorkout.fulfilled, DeleteWorkout.fulfilled),
    effect(_, { dispatch, getState }) {
      const state = getState()
      const uid = state.auth.userId
      const periods: SummariesPeriod[] = [
        { time: 'last30Days', range: currentRange('last30Days'), uid },
        { time: 'last7Days', range: currentRange('last7Days') },
      ]
      for (const period of periods) if (selectSummaries(state, period)) void dispatch(GetSummaries(period))
    },
  })

import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { type EngagementSummary, type EngagementsList, engagementsKey } from './engagement'

/** Somebody's engagement in each week, all kinds together; nothing until it was loaded. */
export const selectEngagements: (
  state: AppState,
  list: EngagementsList,
) => readonly EngagementSummary[] | undefined = createSelector(
  ({ engagements }: AppState, list: EngagementsList) => engagements.userEngagements[engagementsKey(list)],
  (summaries) => summaries?.filter(({ engagementType }) => engagementType === 'all'),
)

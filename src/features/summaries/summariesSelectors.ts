import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import type { WorkoutSummary } from '../workouts/workoutSummary'
import { type SummariesPeriod, summariesKey } from './summaries'

/** The summaries of a period; nothing until they were loaded. */
export const selectSummaries = (
  { summaries, groups }: AppState,
  period: SummariesPeriod,
): readonly WorkoutSummary[] | undefined =>
  summaries[groups.selectedGroup ?? noTeam]?.[summariesKey(period)]?.summaries

import { createSelector } from '@reduxjs/toolkit'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import type { Squad } from './squad'

/** The squads of the selected team, in the gateway's order; nothing until they were listed. */
export const selectGroupSquads: (state: AppState) => readonly Squad[] | undefined = createSelector(
  ({ squads }: AppState) => squads.squads,
  ({ squads, groups }: AppState) => squads.groupSquads[groups.selectedGroup ?? noTeam],
  (squads, ids) => ids?.flatMap((id) => squads[id] ?? []),
)

import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { Squad } from '../squads/squad'
import { DeleteSquad, UpdateSquad } from '../squads/squadsOperations'
import type { WorkoutActivityCount, WorkoutActivityPercent } from '../workouts/workoutSummary'
import type {
  Campaign,
  CampaignGlobalRank,
  CampaignShoutOut,
  PointsSummary,
  SquadMemberStats,
  SquadStats,
} from './campaign'
import {
  GetActiveAndAdjacentCampaigns,
  GetCampaignGlobalRank,
  GetCampaignShoutOuts,
  GetCampaignSquads,
  GetCampaignWorkoutsActivityCount,
  GetSquadLeaderboard,
  GetSquadsPoints,
  GetTopWorkoutActivity,
  GetUserPoints,
  HideRecapModule,
} from './campaignOperations'

/** The results of a team in one campaign, as far as they are loaded. */
export interface CampaignResults {
  /** The squads that compete, in the gateway's order. */
  readonly squads?: readonly number[]
  readonly squadsPoints?: readonly SquadStats[]
  readonly globalRank?: readonly CampaignGlobalRank[]
  readonly shoutOuts?: readonly CampaignShoutOut[]
  readonly activitiesCount?: readonly WorkoutActivityCount[]
  /** How many of the team could take part. */
  readonly athletesCount?: number | undefined
  /** Null for whoever didn't train. */
  readonly topActivity?: WorkoutActivityPercent | null
}

export interface TeamCampaigns {
  readonly active?: Campaign
  /** The one that ended last. */
  readonly previous?: Campaign
  /** The next to begin. */
  readonly upcoming?: Campaign
  /** By campaign. */
  readonly results: Readonly<Record<number, CampaignResults>>
  /** Whether the card that leads to the recap was closed. */
  readonly isRecapModuleHidden?: boolean
}

export interface CampaignState {
  readonly teams: Readonly<Record<number, TeamCampaigns>>
  /** Every squad of a campaign. Lists may still name one that was deleted. */
  readonly squads: Readonly<Record<number, Squad>>
  /** By campaign and user. */
  readonly userPoints: Readonly<Record<number, Readonly<Record<number, PointsSummary>>>>
  /** By campaign and squad. */
  readonly squadsLeaderboards: Readonly<Record<number, Readonly<Record<number, readonly SquadMemberStats[]>>>>
}

const empty: CampaignState = { teams: {}, squads: {}, userPoints: {}, squadsLeaderboards: {} }

function teamOf(state: Draft<CampaignState>, groupId: number): Draft<TeamCampaigns> {
  state.teams[groupId] ??= { results: {} }
  return state.teams[groupId]
}

function resultsOf(
  state: Draft<CampaignState>,
  { groupId, campaignId }: { readonly groupId: number; readonly campaignId: number },
): Draft<CampaignResults> {
  const { results } = teamOf(state, groupId)
  results[campaignId] ??= {}
  return results[campaignId]
}

export const campaignReducer = createReducer(empty, (builder) =>
  builder
    .addCase(GetActiveAndAdjacentCampaigns.fulfilled, (state, { payload, meta }) => {
      Object.assign(teamOf(state, meta.arg.groupId), payload)
    })
    .addCase(GetCampaignSquads.fulfilled, (state, { payload: { groupId, squads }, meta }) => {
      resultsOf(state, { groupId, ...meta.arg }).squads = squads.map(({ id }) => id)
      for (const squad of squads) state.squads[squad.id] = squad
    })
    .addCase(GetSquadsPoints.fulfilled, (state, { payload: { groupId, points }, meta }) => {
      resultsOf(state, { groupId, ...meta.arg }).squadsPoints = points
    })
    .addCase(GetUserPoints.fulfilled, (state, { payload, meta: { arg } }) => {
      state.userPoints[arg.campaignId] = { ...state.userPoints[arg.campaignId], [arg.uid]: payload }
    })
    .addCase(GetSquadLeaderboard.fulfilled, (state, { payload, meta: { arg } }) => {
      const { campaignId, squadId } = arg
      state.squadsLeaderboards[campaignId] = { ...state.squadsLeaderboards[campaignId], [squadId]: payload }
    })
    .addCase(GetCampaignGlobalRank.fulfilled, (state, { payload }) => {
      resultsOf(state, payload).globalRank = payload.ranks
    })
    .addCase(GetCampaignShoutOuts.fulfilled, (state, { payload }) => {
      resultsOf(state, payload).shoutOuts = payload.shoutOuts
    })
    .addCase(GetCampaignWorkoutsActivityCount.fulfilled, (state, { payload }) => {
      const { activitiesCount, athletesCount } = payload
      Object.assign(resultsOf(state, payload), { activitiesCount, athletesCount })
    })
    .addCase(GetTopWorkoutActivity.fulfilled, (state, { payload }) => {
      resultsOf(state, payload).topActivity = payload.topActivity ?? null
    })
    .addCase(HideRecapModule, (state, { payload }) => {
      teamOf(state, payload.groupId).isRecapModuleHidden = true
    })
    .addCase(UpdateSquad.fulfilled, (state, { payload: squad }) => {
      if (state.squads[squad.id]) state.squads[squad.id] = squad
    })
    .addCase(DeleteSquad.fulfilled, (state, { payload: { id } }) => {
      delete state.squads[id]
    }),
)

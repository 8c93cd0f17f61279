import { createSelector } from '@reduxjs/toolkit'
import { now } from '../../lib/now'
import type { Flags } from '../../platform/flags'
import type { AppState } from '../../store/state'
import { selectCurrentUser } from '../auth/authSelectors'
import { noTeam } from '../groups/group'
import { selectSelectedGroup } from '../groups/groupsSelectors'
import { isMySquad, selectRole } from '../memberships/membershipsSelectors'
import type { Squad } from '../squads/squad'
import {
  competitionRanks,
  denseRanks,
  type LeaderboardRankedEntry,
  leaderboardOf,
} from '../summaries/leaderboard'
import { selectSummaries } from '../summaries/summariesSelectors'
import {
  type Campaign,
  campaignPeriod,
  hasRecentlyEnded,
  type PointsSummary,
  recapSeenBy,
  type SquadLeaderboardRank,
  type SquadMemberStats,
  type SquadStats,
} from './campaign'
import type { CampaignResults, TeamCampaigns } from './campaignSlice'

const none: TeamCampaigns = { results: {} }

/** The selected team's campaigns, as far as there are any. */
export const selectCampaigns = ({ campaign, groups }: AppState): TeamCampaigns =>
  campaign.teams[groups.selectedGroup ?? noTeam] ?? none

/** Whether it is known what campaigns the selected team has. */
export const areCampaignsLoaded = ({ campaign, groups }: AppState): boolean =>
  campaign.teams[groups.selectedGroup ?? noTeam] !== undefined

/** The campaign under way. */
export const selectActiveCampaign = (state: AppState): Campaign | undefined => selectCampaigns(state).active

const noResults: CampaignResults = {}

/** The selected team's results in a campaign, as far as they are loaded. */
export const selectCampaignResults = (state: AppState, campaignId: number): CampaignResults =>
  selectCampaigns(state).results[campaignId] ?? noResults

/** Somebody's points in a campaign; nothing until they were loaded. */
export const selectUserPoints = (
  { campaign }: AppState,
  campaignId: number,
  uid: number,
): PointsSummary | undefined => campaign.userPoints[campaignId]?.[uid]

/** The selected team's squads that compete in a campaign; nothing until they were loaded. */
export const selectCampaignSquads: (state: AppState, campaignId: number) => readonly Squad[] | undefined =
  createSelector(
    ({ campaign }: AppState) => campaign.squads,
    (state: AppState, campaignId: number) => selectCampaignResults(state, campaignId).squads,
    (squads, ids) => ids?.flatMap((id) => squads[id] ?? []),
  )

/** The points that a squad has by now. */
const pointsOf = (stats: readonly SquadStats[] | undefined, squadId: number): number =>
  Math.max(0, ...(stats ?? []).flatMap((each) => (each.squadId === squadId ? each.points : [])))

export interface SquadStanding extends SquadLeaderboardRank {
  readonly points: number
}

/** The squads' board, the best first; nothing until squads and points were loaded. */
export const selectSquadsRanked: (
  state: AppState,
  campaignId: number,
) => readonly SquadStanding[] | undefined = createSelector(
  selectCampaignSquads,
  (state: AppState, campaignId: number) => selectCampaignResults(state, campaignId).squadsPoints,
  (squads, stats) => {
    if (!squads || !stats) return undefined
    const sorted = squads
      .map((squad) => ({ squad, points: pointsOf(stats, squad.id) }))
      .sort((one, other) => other.points - one.points)
    const ranks = denseRanks(sorted.map(({ points }) => points))
    return sorted.map((standing, index) => ({ ...standing, rank: ranks[index] ?? 0 }))
  },
)

/** The signed-in user's squad in a campaign; in two of them, the one further up. */
export const selectOwnSquad = (state: AppState, campaignId: number): Squad | undefined =>
  selectSquadsRanked(state, campaignId)?.find(({ squad }) => isMySquad(state, squad.id))?.squad

/** The squad for which somebody competes in a campaign; nothing until that is known. */
export function selectSquadName(
  state: AppState,
  campaignId: number | undefined,
  uid: number,
): string | undefined {
  const squads = campaignId === undefined ? undefined : selectCampaignSquads(state, campaignId)
  const own =
    state.memberships.usersSquadMemberships[uid] ?? state.users[uid]?.squads.map(({ squadId }) => squadId)
  return squads && own && (squads.find(({ id }) => own.includes(id))?.name ?? 'No Squad')
}

/** The athletes' board of a campaign by points; nothing until it was loaded. */
export const selectCampaignLeaderboard: (
  state: AppState,
  campaign: Campaign,
) => readonly LeaderboardRankedEntry[] | undefined = createSelector(
  (state: AppState, campaign: Campaign) => selectSummaries(state, campaignPeriod(campaign)),
  (summaries) => summaries && leaderboardOf(summaries, 'points'),
)

interface SquadMemberRank extends SquadMemberStats {
  readonly rank: number
}

interface SquadLeaderboard {
  readonly members: readonly SquadMemberRank[]
  readonly totalPoints: number
  readonly activeTime: number
  readonly distance: number
}

/** The measure by which a squad's board is ordered. */
export type SquadMetric = 'points' | 'activeTime' | 'distance'

/** The members of a squad, the best first, with what they have collected together; nothing until it was loaded. */
export const selectSquadLeaderboard: (
  state: AppState,
  campaignId: number,
  squadId: number,
  metric: SquadMetric,
) => SquadLeaderboard | undefined = createSelector(
  ({ campaign }: AppState, campaignId: number, squadId: number) =>
    campaign.squadsLeaderboards[campaignId]?.[squadId],
  (_state: AppState, _campaignId: number, _squadId: number, metric: SquadMetric) => metric,
  (stats, metric) => {
    if (!stats) return undefined
    const sorted = stats.toSorted((one, other) => other[metric] - one[metric])
    const ranks = competitionRanks(sorted.map((member) => member[metric]))
    const sum = (field: SquadMetric) => stats.reduce((total, member) => total + member[field], 0)
    return {
      members: sorted.map((member, index) => ({ ...member, rank: ranks[index] ?? 0 })),
      totalPoints: sum('points'),
      activeTime: sum('activeTime'),
      distance: sum('distance'),
    }
  },
)

const isInSquad = ({ memberships }: AppState) => memberships.memberships.some(({ type }) => type === 'squad')

/** The finished campaign whose recap the menu offers: that of somebody who could take part, and did in a squad. */
export function selectRecapCampaign(state: AppState): Campaign | undefined {
  const { previous } = selectCampaigns(state)
  const user = selectCurrentUser(state)
  const group = selectSelectedGroup(state)
  if (!previous || !user || !group || selectRole(state) === 'supporter' || !isInSquad(state)) return undefined
  return user.createdAt < previous.end && group.createdAt < previous.end ? previous : undefined
}

/** The same for the card on the analytics tab, which is there for a week and can be closed. */
export function selectRecapModuleCampaign(state: AppState, today: number): Campaign | undefined {
  const { previous, isRecapModuleHidden } = selectCampaigns(state)
  const user = selectCurrentUser(state)
  if (!previous || !user || isRecapModuleHidden || !isInSquad(state)) return undefined
  return user.createdAt < previous.end && hasRecentlyEnded(previous, today) ? previous : undefined
}

/** Whether the short recap is still to open by itself, as it does once after each campaign for each user on a device. */
export function isRecapDue(state: AppState, flags: Flags): boolean {
  const { previous } = selectCampaigns(state)
  const user = selectCurrentUser(state)
  if (!previous || !user) return false
  return (
    user.createdAt < previous.end &&
    hasRecentlyEnded(previous, now()) &&
    flags.shows('showCampaignRecap', recapSeenBy(user.id, previous))
  )
}

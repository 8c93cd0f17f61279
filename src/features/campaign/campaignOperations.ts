import { createAction } from '@reduxjs/toolkit'
import { load } from '../../store/operation'
import type { AppState } from '../../store/state'
import { selectedTeam } from '../groups/groupsSelectors'
import { ListUsers, signedIn } from '../users/usersOperations'
import type { Campaign } from './campaign'

/** Closes the card that leads to the recap of the selected team's last campaign. */
export const HideRecapModule = createAction<{ readonly groupId: number }>('HideRecapModule')

interface OfCampaign {
  readonly campaignId: number
}

/** Loads a team's campaigns. */
export const GetActiveAndAdjacentCampaigns = load(
  'GetActiveAndAdjacentCampaigns',
  ({ groupId }: { groupId: number }, { services }) =>
    services.campaign.getActiveAndAdjacentCampaigns(groupId),
  { scope: 'team' },
)

/** Loads the team's squads that compete in a campaign. */
export const GetCampaignSquads = load(
  'GetCampaignSquads',
  async ({ campaignId }: OfCampaign, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, squads: await services.campaign.getCampaignSquads(campaignId, groupId) }
  },
  { scope: 'team' },
)

/** Loads what somebody has earned in a campaign. */
export const GetUserPoints = load(
  'GetUserPoints',
  ({ campaignId, uid }: OfCampaign & { readonly uid: number }, { services }) =>
    services.campaign.getUserPoints(campaignId, uid),
  { scope: 'team' },
)

export const GetSquadsPoints = load(
  'GetSquadsPoints',
  async ({ campaignId }: OfCampaign, { state, services }) => {
    const groupId = selectedTeam(state)
    return { groupId, points: await services.campaign.getSquadsPoints(campaignId, groupId) }
  },
  { scope: 'team' },
)

/** Loads what each member of a squad has earned. */
export const GetSquadLeaderboard = load(
  'GetSquadLeaderboard',
  ({ campaignId, squadId }: OfCampaign & { readonly squadId: number }, { services }) =>
    services.campaign.getSquadLeaderboard(campaignId, squadId),
  { pendingId: ({ squadId }) => `GetSquadLeaderboard-${squadId}`, scope: 'team' },
)

interface OfSquads extends OfCampaign {
  readonly squadIds: readonly number[]
}

/** The same for several squads. */
export const GetSquadLeaderboards = load(
  'GetSquadLeaderboards',
  async ({ campaignId, squadIds }: OfSquads, { dispatch }) => {
    await Promise.all(
      squadIds.map((squadId) => dispatch(GetSquadLeaderboard({ campaignId, squadId })).unwrap()),
    )
  },
  { scope: 'team' },
)

// The recap's figures are those of the last campaign.

/** Loads where the signed-in user, their squads and their teams ended among all. */
export const GetCampaignGlobalRank = load(
  'GetCampaignGlobalRank',
  async (_: undefined, { state, services }) => {
    const { id: campaignId } = previousCampaign(state)
    const ranks = await services.campaign.getCampaignGlobalRank(campaignId, signedIn(state).id)
    return { groupId: selectedTeam(state), campaignId, ranks }
  },
  { scope: 'team' },
)

/** Loads who stood out. */
export const GetCampaignShoutOuts = load(
  'GetCampaignShoutOuts',
  async (_: undefined, { state, services, dispatch }) => {
    const { id: campaignId } = previousCampaign(state)
    const groupId = selectedTeam(state)
    const shoutOuts = await services.campaign.getCampaignShoutOuts(campaignId, groupId)
    await dispatch(ListUsers({ userIds: shoutOuts.map(({ userId }) => userId) }))
    return { groupId, campaignId, shoutOuts }
  },
  { scope: 'team' },
)

/** Loads how often the team did which activity, and how many could take part. */
export const GetCampaignWorkoutsActivityCount = load(
  'GetCampaignWorkoutsActivityCount',
  async (_: undefined, { state, services }) => {
    const { id: campaignId } = previousCampaign(state)
    const groupId = selectedTeam(state)
    const counts = await services.campaign.getCampaignWorkoutsActivityCount(campaignId, groupId)
    return { groupId, campaignId, ...counts }
  },
  { scope: 'team' },
)

/** Loads what the signed-in user trained most. */
export const GetTopWorkoutActivity = load(
  'GetTopWorkoutActivity',
  async (_: undefined, { state, services }) => {
    const campaign = previousCampaign(state)
    const groupId = selectedTeam(state)
    const userId = signedIn(state).id
    const topActivity = await services.campaign.getTopWorkoutActivity({ userId, groupId, campaign })
    return { groupId, campaignId: campaign.id, topActivity }
  },
  { scope: 'team' },
)

function previousCampaign(state: AppState): Campaign {
  const { previous } = state.campaign.teams[selectedTeam(state)] ?? {}
  if (!previous) throw new Error('This team has no finished campaign')
  return previous
}

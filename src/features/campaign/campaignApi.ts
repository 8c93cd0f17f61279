import {
  type Campaign as CampaignMessage,
  type CampaignShoutOut as CampaignShoutOutMessage,
  Campaigns,
  GlobalRank_Type,
  type GlobalRank as GlobalRankMessage,
  CampaignShoutOut_ShoutOutType as ShoutOutType,
  type SquadMemberStats as SquadMemberStatsMessage,
  type SquadStats as SquadStatsMessage,
  type WorkoutActivityCount as WorkoutActivityCountMessage,
} from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Squads } from '../../../protocol/gen/halvex/app/v3/squads_pb'
import { Workouts } from '../../../protocol/gen/halvex/app/v3/workouts_pb'
import type { Gateway } from '../../gateway/gateway'
import { timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { wireSport } from '../groups/groupsApi'
import { squadFrom } from '../squads/squadsApi'
import { activityFromName } from '../workouts/workoutRecordsApi'
import type { WorkoutActivityCount, WorkoutActivityPercent } from '../workouts/workoutSummary'
import type {
  Campaign,
  CampaignGlobalRank,
  CampaignShoutOut,
  CampaignShoutOutType,
  GlobalRankType,
  PointsSummary,
  SquadMemberStats,
  SquadStats,
} from './campaign'

interface TopActivityQuery {
  readonly userId: number
  readonly groupId: number
  readonly campaign: Pick<Campaign, 'id' | 'start' | 'end'>
}

export function createCampaignApi(gateway: Gateway) {
  const campaigns = gateway.client(Campaigns)
  const squads = gateway.client(Squads)
  const workouts = gateway.client(Workouts)
  return {
    /** The team's campaign under way, the one that ended last and the next to begin, as far as there are any. */
    async getActiveAndAdjacentCampaigns(groupId: number) {
      const { active, previous, upcoming } = await campaigns.getActiveAndAdjacentCampaigns({ groupId })
      return {
        active: active && campaignFrom(active),
        previous: previous && campaignFrom(previous),
        upcoming: upcoming && campaignFrom(upcoming),
      }
    },

    async getUserPoints(campaignId: number, uid: number): Promise<PointsSummary> {
      const { points } = await campaigns.getUserPoints({ id: campaignId, uid })
      return {
        workoutPoints: points?.workoutPoints ?? 0,
        socialPoints: points?.socialPoints ?? 0,
        checkinPoints: points?.checkinPoints ?? 0,
      }
    },

    getSquadsPoints: async (campaignId: number, groupId: number) =>
      (await campaigns.getSquadsPoints({ campaignId, groupId })).points.map(squadStatsFrom),

    getCampaignSquads: async (campaignId: number, groupId: number) =>
      (await squads.listSquads({ groupId, campaignId })).squads.map(squadFrom),

    getSquadLeaderboard: async (campaignId: number, squadId: number) =>
      (await campaigns.getSquadLeaderboard({ campaignId, squadId })).stats.map(squadMemberStatsFrom),

    getCampaignGlobalRank: async (campaignId: number, userId: number) =>
      gateway.records((await campaigns.globalRank({ campaignId, userId })).results, globalRankFrom),

    getCampaignShoutOuts: async (campaignId: number, groupId: number) =>
      gateway.records(
        (await campaigns.getCampaignShoutOuts({ id: campaignId, groupId })).shoutOuts,
        shoutOutFrom,
      ),

    /** What a team trained, and how many of it could take part, if the gateway counts them. */
    async getCampaignWorkoutsActivityCount(campaignId: number, groupId: number) {
      const { counts, athletesCount } = await campaigns.getCampaignWorkoutsActivityCount({
        id: campaignId,
        groupId,
      })
      return { activitiesCount: gateway.records(counts, activityCountFrom), athletesCount }
    },

    /** The activity that somebody trained most during a campaign; nothing for whoever didn't train. */
    async getTopWorkoutActivity({ userId, groupId, campaign }: TopActivityQuery) {
      const { topActivity } = await workouts.getTopWorkoutActivity({
        userId,
        groupId,
        start: timestampOf(campaign.start),
        end: timestampOf(campaign.end),
        campaignId: campaign.id,
      })
      return topActivity && activityPercentFrom(topActivity)
    },
  }
}

const wireShoutOut = wireEnum<CampaignShoutOutType>({
  engagements: ShoutOutType.ENGAGEMENTS,
  likesGiven: ShoutOutType.LIKES_GIVEN,
  averageEffort: ShoutOutType.AVERAGE_EFFORT,
  workoutPicture: ShoutOutType.WORKOUT_PICTURES,
})

const wireRankType = wireEnum<GlobalRankType>({
  group: GlobalRank_Type.GROUP,
  squad: GlobalRank_Type.SQUAD,
  user: GlobalRank_Type.USER,
})

const campaignFrom = ({ rules, ...message }: CampaignMessage): Complete<Campaign> => ({
  id: message.id ?? 0,
  name: message.name ?? '',
  rules: {
    checkInPoints: rules?.checkInPoints ?? 0,
    likePoints: rules?.likePoints ?? 0,
    commentPoints: rules?.commentPoints ?? 0,
    workoutReflectionPoints: rules?.workoutReflectionPoints,
    workoutImagePoints: rules?.workoutImagePoints,
    workoutEffortPoints: rules?.workoutEffortPoints,
  },
  image: message.image ?? '',
  websiteUrl: message.websiteUrl ?? '',
  emoji: message.emoji ?? '',
  start: timeFrom(message.start) ?? 0,
  end: timeFrom(message.end) ?? 0,
  sport: wireSport.from(message.sport),
})

const squadStatsFrom = (message: SquadStatsMessage): Complete<SquadStats> => ({
  squadId: message.squadId ?? 0,
  points: message.points ?? 0,
  activeTime: message.activeTime ?? 0,
  distance: message.distance ?? 0,
  endOfWeek: timeFrom(message.endOfWeek) ?? 0,
})

const squadMemberStatsFrom = (message: SquadMemberStatsMessage): Complete<SquadMemberStats> => ({
  userId: message.userId ?? 0,
  points: message.points ?? 0,
  activeTime: message.activeTime ?? 0,
  distance: message.distance ?? 0,
})

// Ranks and shout-outs whose message names no kind are of the first kind.

const globalRankFrom = (message: GlobalRankMessage): Complete<CampaignGlobalRank> => ({
  id: message.id ?? 0,
  rank: message.rank,
  type: wireRankType.need(message.type ?? 0, 'kind of rank'),
  count: message.count ?? 0,
  points: message.points ?? 0,
})

const shoutOutFrom = (message: CampaignShoutOutMessage): Complete<CampaignShoutOut> => ({
  userId: message.user?.uid ?? 0,
  type: wireShoutOut.need(message.type ?? 0, 'distinction'),
  value: message.value ?? 0,
})

const activityCountFrom = ({
  activity,
  count = 0,
}: WorkoutActivityCountMessage): Complete<Omit<WorkoutActivityCount, 'isSummaryForOther'>> => ({
  activity: activityFromName(activity),
  count,
})

const activityPercentFrom = (message: {
  readonly activity?: string
  readonly count?: number
  readonly percentOfTotal?: number
}): Complete<WorkoutActivityPercent> => ({
  activity: activityFromName(message.activity),
  count: message.count ?? 0,
  percentOfTotal: message.percentOfTotal ?? 0,
})

import { addDays, isSameOrBetween } from '../../lib/dates'
import type { GroupSport } from '../groups/group'
import type { Squad } from '../squads/squad'
import type { SummariesPeriod } from '../summaries/summaries'

/** The points for other things than the time of a workout. */
export interface CampaignRules {
  readonly checkInPoints: number
  readonly likePoints: number
  readonly commentPoints: number
  /** The points that notes, pictures and a rated effort add to a workout, if this campaign rewards them. */
  readonly workoutReflectionPoints?: number
  readonly workoutImagePoints?: number
  readonly workoutEffortPoints?: number
}

/** A challenge for a while, in which athletes collect points and squads compete. The gateway counts the points. */
export interface Campaign {
  readonly id: number
  readonly name: string
  readonly rules: CampaignRules
  /** Addresses; empty where there is none. */
  readonly image: string
  readonly websiteUrl: string
  readonly emoji: string
  readonly start: number
  readonly end: number
  /** Without one it is for teams of all sports. */
  readonly sport?: GroupSport
}

/** One person's points by where they come from. */
export interface PointsSummary {
  readonly workoutPoints: number
  readonly socialPoints: number
  readonly checkinPoints: number
}

/** The results of a squad at the end of a week, in seconds and meters. */
export interface SquadStats {
  readonly squadId: number
  readonly points: number
  readonly activeTime: number
  readonly distance: number
  readonly endOfWeek: number
}

/** The results of a member of a squad. */
export interface SquadMemberStats {
  readonly userId: number
  readonly points: number
  readonly activeTime: number
  readonly distance: number
}

export type CampaignShoutOutType = 'engagements' | 'likesGiven' | 'averageEffort' | 'workoutPicture'

/** Somebody who stood out. */
export interface CampaignShoutOut {
  readonly userId: number
  readonly type: CampaignShoutOutType
  readonly value: number
}

export type GlobalRankType = 'group' | 'squad' | 'user'

/** The place of a team, a squad or a person among all that took part. */
export interface CampaignGlobalRank {
  readonly id: number
  readonly rank?: number
  readonly type: GlobalRankType
  /** How many of the kind took part. */
  readonly count: number
  readonly points: number
}

/** A squad with its place on the squads' board. */
export interface SquadLeaderboardRank {
  readonly squad: Squad
  readonly rank: number
}

export const totalPoints = ({ workoutPoints, socialPoints, checkinPoints }: PointsSummary): number =>
  workoutPoints + socialPoints + checkinPoints

export const nameWithEmoji = ({ name, emoji }: Campaign): string => (emoji ? `${name} ${emoji}` : name)
export const recapName = ({ name }: Campaign): string => `${name} Recap`

/** The whole campaign, of the team or of one person. */
export const campaignPeriod = ({ id, start, end }: Campaign, uid?: number): SummariesPeriod => ({
  time: 'campaign',
  range: { start, end },
  campaignId: id,
  uid,
})

export const isForSport = ({ sport }: Campaign, groupSport: GroupSport): boolean =>
  sport === undefined || sport === groupSport

/** Under this name a device keeps that somebody has seen the recap. */
export const recapSeenBy = (userId: number, { id }: Campaign): string => `${userId}/${id}`

/** Whether it ended today or on one of the seven days before. */
export const hasRecentlyEnded = ({ end }: Campaign, at: number): boolean =>
  isSameOrBetween(at, end, addDays(end, 7))

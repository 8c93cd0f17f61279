import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Campaign,
  Campaigns,
  GlobalRank_Type,
  CampaignShoutOut_ShoutOutType as ShoutOut,
} from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { addDays, endOfDay, sunday, toCalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { timeOf } from '../dates'
import { visibleTo } from '../people'
import { refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import { activityOf } from '../training/results'
import { endOf, isFor, socialPointsOf, startOf, sum } from './campaignPoints'
import { daysOf, momentOf, participants, resultsOf, squadsIn } from './campaignResults'

export { squadsIn }

/** Places one of a kind among all of the kind that took part. */
function placeAmong(all: readonly { readonly id: number; readonly points: number }[], id: number) {
  const tookPart = all.filter(({ points }) => points > 0)
  const points = all.find((one) => one.id === id)?.points ?? 0
  const better = tookPart.filter((one) => one.points > points).length
  return { id, points, count: tookPart.length, rank: points > 0 ? better + 1 : undefined }
}

/** Members see how their team does in a campaign, and where they stand among all others. */
export const campaigns = service(Campaigns, ({ tables }) => {
  function find(id: number | undefined) {
    const campaign = tables.campaigns.get(id ?? 0)
    if (!campaign) throw refuse('This challenge no longer exists.', Code.NotFound)
    return campaign
  }

  function requireTeammate(caller: Caller, uid: number) {
    const user = tables.users.get(uid)
    if (uid !== caller.uid && !(user && visibleTo(tables, caller.uid, [user]).length > 0))
      throw refuse('You can only see the points of people of your teams.')
  }

  const ofSquad = (campaign: Campaign, squadId: number | undefined) =>
    participants(tables, campaign, squadId, Membership_Type.SQUAD)

  return {
    getActiveAndAdjacentCampaigns({ groupId }, caller) {
      requireRole(tables, caller, groupId)
      const all = tables.campaigns
        .all()
        .filter((campaign) => isFor(tables, campaign, groupId))
        .sort((one, other) => startOf(one) - startOf(other))
      return {
        active: all.find((campaign) => startOf(campaign) <= now() && now() < endOf(campaign)),
        previous: all.findLast((campaign) => endOf(campaign) <= now()),
        upcoming: all.find((campaign) => startOf(campaign) > now()),
      }
    },

    getUserPoints({ id, uid = 0 }, caller) {
      requireTeammate(caller, uid)
      const days = daysOf(tables, find(id), uid)
      return {
        points: {
          workoutPoints: sum(days, (day) => day.workoutPoints),
          socialPoints: sum(days, socialPointsOf),
          checkinPoints: sum(days, (day) => day.checkinPoints),
        },
      }
    },

    /** What each squad had collected by the end of each week; the last entry is how they stand now. */
    getSquadsPoints({ campaignId, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(campaignId)
      const results = resultsOf(tables, campaign)
      const squads = squadsIn(tables, groupId, campaignId).map(({ id }) => ({
        id,
        members: ofSquad(campaign, id),
      }))
      const points = []
      const last = momentOf(campaign)
      for (let week = startOf(campaign); sunday(week) <= sunday(last); week = addDays(week, 7)) {
        const until = Math.min(endOfDay(sunday(week)), last)
        const endOfWeek = timestampFromMs(until)
        for (const { id: squadId, members } of squads)
          points.push({ squadId, ...results(members, toCalendarDate(until)), endOfWeek })
      }
      return { points }
    },

    getSquadLeaderboard({ campaignId, squadId = 0 }, caller) {
      const squad = tables.squads.get(squadId) ?? tables.formerSquads.get(squadId)
      if (!squad) throw refuse('This squad no longer exists.', Code.NotFound)
      requireRole(tables, caller, squad.groupId)
      const campaign = find(campaignId)
      const results = resultsOf(tables, campaign)
      return { stats: [...ofSquad(campaign, squadId)].map((userId) => ({ userId, ...results([userId]) })) }
    },

    /** The caller, their squads and their teams, each with its place among all that the campaign is for. */
    globalRank({ campaignId, userId = 0 }, caller) {
      if (userId !== caller.uid) throw refuse('You can only see your own places.')
      const campaign = find(campaignId)
      const results = resultsOf(tables, campaign)
      const teams = tables.groups
        .all()
        .filter(({ id }) => isFor(tables, campaign, id))
        .map(({ id = 0 }) => ({ id, uids: participants(tables, campaign, id) }))
      const squads = teams
        .flatMap(({ id }) => squadsIn(tables, id, campaignId))
        .map(({ id = 0 }) => ({ id, uids: ofSquad(campaign, id) }))
      const people = [...new Set(teams.flatMap(({ uids }) => [...uids]))].map((id) => ({
        id,
        uids: new Set([id]),
      }))

      const placesOf = (all: typeof teams, type: GlobalRank_Type) => {
        const ranked = all.map(({ id, uids }) => ({ id, ...results(uids) }))
        const own = all.filter(({ uids }) => uids.has(userId))
        return own.map(({ id }) => ({ ...placeAmong(ranked, id), type }))
      }
      return {
        results: [
          ...placesOf(teams, GlobalRank_Type.GROUP),
          ...placesOf(squads, GlobalRank_Type.SQUAD),
          ...placesOf(people, GlobalRank_Type.USER),
        ],
      }
    },

    /** The one in the team who stood out most, for each distinction that anybody has earned. */
    getCampaignShoutOuts({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(id)
      const workouts = new Map<number | undefined, Workout[]>()
      for (const workout of tables.workouts.by('campaignId', campaign.id))
        workouts.set(workout.uid, [...(workouts.get(workout.uid) ?? []), workout])
      const isDuring = ({ createdAt }: Pick<Workout, 'createdAt'>) =>
        startOf(campaign) <= timeOf(createdAt) && timeOf(createdAt) < endOf(campaign)
      const likesOf = (uid: number) => tables.likes.by('uid', uid).filter(isDuring).length
      const values: Readonly<Record<ShoutOut, (uid: number) => number>> = {
        [ShoutOut.ENGAGEMENTS]: (uid) =>
          likesOf(uid) + tables.comments.by('uid', uid).filter(isDuring).length,
        [ShoutOut.LIKES_GIVEN]: likesOf,
        [ShoutOut.AVERAGE_EFFORT](uid) {
          const rated = workouts.get(uid)?.flatMap(({ effort }) => effort || []) ?? []
          return rated.length > 0 ? sum(rated, (effort) => effort) / rated.length : 0
        },
        [ShoutOut.WORKOUT_PICTURES]: (uid) => sum(workouts.get(uid) ?? [], ({ images }) => images.length),
      }
      const members = [...participants(tables, campaign, groupId)]
      return {
        shoutOuts: Object.entries(values).flatMap(([type, count]) => {
          const best = members
            .map((uid) => ({ uid, value: count(uid) }))
            .reduce((one, other) => (other.value > one.value ? other : one), { uid: 0, value: 0 })
          const [user] = visibleTo(tables, caller.uid, [tables.users.get(best.uid) ?? []].flat())
          return user ? { user, value: best.value, type: Number(type) as ShoutOut } : []
        }),
      }
    },

    /** The most frequent first. */
    getCampaignWorkoutsActivityCount({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(id)
      const members = participants(tables, campaign, groupId)
      const counts = new Map<string, number>()
      for (const workout of tables.workouts.by('campaignId', campaign.id)) {
        if (!members.has(workout.uid ?? 0)) continue
        const name = activityOf(workout)
        counts.set(name, (counts.get(name) ?? 0) + 1)
      }
      return {
        counts: [...counts]
          .map(([activity, count]) => ({ activity, count }))
          .sort((one, other) => other.count - one.count),
      }
    },
  }
})

import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Campaign,
  Campaigns,
  GlobalRank_Type,
  CampaignShoutOut_ShoutOutType as ShoutOut,
} from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { addDays, endOfDay, sunday } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { visibleTo } from '../people'
import { activeMemberships, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { activityOf, timeOf, totalsOf } from '../training/results'
import { membersOf } from '../training/sharing'
import { campaignsFor, dailyPoints } from './campaignPoints'

const startOf = ({ start }: Campaign) => (start ? timestampMs(start) : 0)
const endOf = ({ end }: Campaign) => (end ? timestampMs(end) : 0)

/** The squads of a team that compete in a campaign: its own, and those made for this one. */
export const squadsIn = ({ squads }: Tables, groupId: number | undefined, campaignId: number | undefined) =>
  squads
    .all()
    .filter(
      (squad) =>
        squad.groupId === groupId && (squad.campaignId === undefined || squad.campaignId === campaignId),
    )

/** What people did for a campaign until a time. */
function results(tables: Tables, campaign: Campaign, until = Number.POSITIVE_INFINITY) {
  const workouts = tables.workouts
    .all()
    .filter((workout) => workout.campaignId === campaign.id && timeOf(workout) <= until)
  const daily = dailyPoints(tables, campaign).filter(({ day }) => day <= until)

  /** Of one person, or of several together. */
  function of(uids: ReadonlySet<number | undefined>) {
    const own = workouts.filter(({ uid }) => uids.has(uid))
    const others = daily.filter(({ uid }) => uids.has(uid))
    const workoutPoints = sum(own, ({ points = 0 }) => points)
    const socialPoints = sum(others, (day) => day.socialPoints)
    const checkinPoints = sum(others, (day) => day.checkinPoints)
    return {
      workoutPoints,
      socialPoints,
      checkinPoints,
      points: workoutPoints + socialPoints + checkinPoints,
      activeTime: Math.round(sum(own, (workout) => totalsOf(workout).seconds)),
      distance: sum(own, (workout) => totalsOf(workout).meters),
    }
  }
  return { workouts, of }
}

const sum = <Item>(items: readonly Item[], value: (item: Item) => number) =>
  items.reduce((total, item) => total + value(item), 0)

const squadMembers = (tables: Tables, squadId: number | undefined): ReadonlySet<number | undefined> =>
  new Set(
    activeMemberships(tables, Membership_Type.SQUAD)
      .filter(({ parentId }) => parentId === squadId)
      .map(({ uid }) => uid),
  )

/** Members see how their team does in a campaign, and where they stand among all others. */
export const campaigns = service(Campaigns, ({ tables }) => {
  function find(id: number | undefined) {
    const campaign = tables.campaigns.get(id ?? 0)
    if (!campaign) throw refuse('This challenge no longer exists.', Code.NotFound)
    return campaign
  }

  function requireTeammate(caller: Caller, uid: number | undefined) {
    if (
      uid === caller.uid ||
      visibleTo(tables, caller.uid, tables.users.all()).some((one) => one.uid === uid)
    )
      return
    throw refuse('You can only see the points of people of your teams.')
  }

  /** Places one of a kind among all of the kind that took part. */
  function placeAmong(all: readonly { readonly id: number; readonly points: number }[], id: number) {
    const tookPart = all.filter(({ points }) => points > 0)
    const points = all.find((one) => one.id === id)?.points ?? 0
    const better = tookPart.filter((one) => one.points > points).length
    return { id, points, count: tookPart.length, rank: points > 0 ? better + 1 : undefined }
  }

  return {
    getActiveAndAdjacentCampaigns({ groupId }, caller) {
      requireRole(tables, caller, groupId)
      const all = campaignsFor(tables, groupId).sort((one, other) => startOf(one) - startOf(other))
      return {
        active: all.find((campaign) => startOf(campaign) <= now() && now() < endOf(campaign)),
        previous: all.findLast((campaign) => endOf(campaign) <= now()),
        upcoming: all.find((campaign) => startOf(campaign) > now()),
      }
    },

    getUserPoints({ id, uid = 0 }, caller) {
      requireTeammate(caller, uid)
      const { workoutPoints, socialPoints, checkinPoints } = results(tables, find(id)).of(new Set([uid]))
      return { points: { workoutPoints, socialPoints, checkinPoints } }
    },

    /** What each squad had collected by the end of each week; the last entry is how they stand now. */
    getSquadsPoints({ campaignId, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(campaignId)
      const squads = squadsIn(tables, groupId, campaignId).map(({ id }) => ({
        id,
        members: squadMembers(tables, id),
      }))
      const points = []
      const last = Math.min(now(), endOf(campaign) - 1)
      for (let week = startOf(campaign); sunday(week) <= sunday(last); week = addDays(week, 7)) {
        const endOfWeek = endOfDay(sunday(week))
        const { of } = results(tables, campaign, endOfWeek)
        for (const { id: squadId, members } of squads) {
          const { points: total, activeTime, distance } = of(members)
          points.push({
            squadId,
            points: total,
            activeTime,
            distance,
            endOfWeek: timestampFromMs(endOfWeek),
          })
        }
      }
      return { points }
    },

    getSquadLeaderboard({ campaignId, squadId }, caller) {
      const squad = tables.squads.get(squadId ?? 0)
      if (!squad) throw refuse('This squad no longer exists.', Code.NotFound)
      requireRole(tables, caller, squad.groupId)
      const { of } = results(tables, find(campaignId))
      return {
        stats: [...squadMembers(tables, squadId)].map((userId) => {
          const { points, activeTime, distance } = of(new Set([userId]))
          return { userId, points, activeTime, distance }
        }),
      }
    },

    /** The caller, their squads and their teams, each with its place among all. */
    globalRank({ campaignId, userId = 0 }, caller) {
      if (userId !== caller.uid) throw refuse('You can only see your own places.')
      const campaign = find(campaignId)
      const { of } = results(tables, campaign)
      const groups = tables.groups.all().map(({ id = 0 }) => ({ id, ...of(membersOf(tables, id)) }))
      const squads = tables.squads.all().map(({ id = 0 }) => ({ id, ...of(squadMembers(tables, id)) }))
      const users = tables.users.all().map(({ uid: id = 0 }) => ({ id, ...of(new Set([id])) }))
      const own = (type: Membership_Type) =>
        activeMemberships(tables, type).flatMap(({ uid, parentId = 0 }) => (uid === userId ? parentId : []))
      return {
        results: [
          ...own(Membership_Type.GROUP).map((id) => ({
            ...placeAmong(groups, id),
            type: GlobalRank_Type.GROUP,
          })),
          ...own(Membership_Type.SQUAD).map((id) => ({
            ...placeAmong(squads, id),
            type: GlobalRank_Type.SQUAD,
          })),
          { ...placeAmong(users, userId), type: GlobalRank_Type.USER },
        ],
      }
    },

    /** The one in the team who stood out most, for each distinction that anybody has earned. */
    getCampaignShoutOuts({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(id)
      const members = membersOf(tables, groupId)
      const { workouts } = results(tables, campaign)
      const isDuring = ({ createdAt }: { readonly createdAt?: Campaign['createdAt'] }) => {
        const time = createdAt ? timestampMs(createdAt) : 0
        return startOf(campaign) <= time && time < endOf(campaign)
      }
      const likes = tables.likes.all().filter(isDuring)
      const comments = tables.comments.all().filter(isDuring)
      const by = <Item extends { readonly uid?: number }>(items: readonly Item[], uid: number | undefined) =>
        items.filter((item) => item.uid === uid)
      const values: Readonly<Record<ShoutOut, (uid: number | undefined) => number>> = {
        [ShoutOut.ENGAGEMENTS]: (uid) => by(likes, uid).length + by(comments, uid).length,
        [ShoutOut.LIKES_GIVEN]: (uid) => by(likes, uid).length,
        [ShoutOut.AVERAGE_EFFORT](uid) {
          const rated = by(workouts, uid).flatMap(({ effort }) => effort || [])
          return rated.length > 0 ? sum(rated, (effort) => effort) / rated.length : 0
        },
        [ShoutOut.WORKOUT_PICTURES]: (uid) => sum(by(workouts, uid), ({ images }) => images.length),
      }
      const people = visibleTo(tables, caller.uid, tables.users.all()).filter(({ uid }) => members.has(uid))
      return {
        shoutOuts: Object.entries(values).flatMap(([type, count]) => {
          const [best] = people
            .map((user) => ({ user, value: count(user.uid) }))
            .sort((one, other) => other.value - one.value)
          return best && best.value > 0 ? { ...best, type: Number(type) as ShoutOut } : []
        }),
      }
    },

    getCampaignWorkoutsActivityCount({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const members = membersOf(tables, groupId)
      const counts = new Map<string, number>()
      for (const workout of results(tables, find(id)).workouts) {
        if (!members.has(workout.uid)) continue
        const name = activityOf(workout)
        counts.set(name, (counts.get(name) ?? 0) + 1)
      }
      return { counts: [...counts].map(([activity, count]) => ({ activity, count })) }
    },
  }
})

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type Campaign,
  Campaigns,
  GlobalRank_Type,
  CampaignShoutOut_ShoutOutType as ShoutOut,
} from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  addDays,
  type CalendarDate,
  endOfDay,
  fromCalendarDate,
  sunday,
  toCalendarDate,
} from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { memoized } from '../memoized'
import { visibleTo } from '../people'
import { commonTeams, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { CampaignDay, Deeds } from '../tables'
import { countActivities } from '../training/results'
import { endOf, isFor, nothing, pointsOf, socialPointsOf, startOf, sum, totalOf } from './campaignPoints'
import { athletesIn, daysOf, deedsOf, momentOf, participants, squadsIn, workoutsIn } from './campaignResults'

/** Where so many points stand among all that took part. */
function placeAmong(all: readonly number[], points: number) {
  const tookPart = all.filter((one) => one > 0)
  const better = tookPart.filter((one) => one > points).length
  return { points, count: tookPart.length, rank: points > 0 ? better + 1 : undefined }
}

/** The Sundays of dates: a team's days are many, their dates few. */
const sundays = new Map<CalendarDate, CalendarDate>()

function sundayOf(date: CalendarDate): CalendarDate {
  const known = sundays.get(date) ?? toCalendarDate(sunday(fromCalendarDate(date)))
  sundays.set(date, known)
  return known
}

/** Somebody's deeds in each week, by its Sunday. */
const weeksOf = memoized((days: readonly CampaignDay[]): ReadonlyMap<CalendarDate, Deeds> => {
  const weeks = new Map<CalendarDate, Deeds>()
  for (const day of days) {
    const lastDay = sundayOf(day.date)
    weeks.set(lastDay, totalOf([weeks.get(lastDay) ?? nothing, day]))
  }
  return weeks
})

const statsOf = (deeds: Deeds) => ({
  points: pointsOf(deeds),
  activeTime: Math.round(deeds.activeTime),
  distance: deeds.distance,
})

/** Members see how their team does in a campaign, and where they stand among all others. */
export const campaigns = service(Campaigns, ({ tables }) => {
  function find(id: number | undefined) {
    const campaign = tables.campaigns.get(id ?? 0)
    if (!campaign) throw refuse('This challenge no longer exists.', Code.NotFound)
    return campaign
  }

  function requireTeammate(caller: Caller, uid: number) {
    if (uid !== caller.uid && commonTeams(tables, caller.uid, uid).length === 0)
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
      const deeds = deedsOf(tables, find(id), uid)
      const { workoutPoints, checkinPoints } = deeds
      return { points: { workoutPoints, checkinPoints, socialPoints: socialPointsOf(deeds) } }
    },

    /** The points of each squad at the end of each week; the last entry is how they stand now. */
    getSquadsPoints({ campaignId, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(campaignId)
      const weeks: { readonly end: number; readonly lastDay: CalendarDate }[] = []
      const last = momentOf(campaign)
      for (let week = startOf(campaign); sunday(week) <= sunday(last); week = addDays(week, 7)) {
        const lastDay = sunday(week)
        weeks.push({ end: Math.min(endOfDay(lastDay), last), lastDay: toCalendarDate(lastDay) })
      }
      return {
        points: squadsIn(tables, groupId, campaignId).flatMap(({ id: squadId }) => {
          const byWeek = weeks.map((): Deeds[] => [])
          // In Sydney it is Monday before it is here: what is done there then counts for the last week, too.
          for (const uid of ofSquad(campaign, squadId))
            for (const [date, done] of weeksOf(daysOf(tables, campaign, uid, groupId)))
              byWeek.at(weeks.findIndex(({ lastDay }) => date <= lastDay))?.push(done)
          let total = nothing
          return weeks.map(({ end }, index) => {
            total = totalOf([total, ...(byWeek[index] ?? [])])
            return { squadId, ...statsOf(total), endOfWeek: timestampFromMs(end) }
          })
        }),
      }
    },

    getSquadLeaderboard({ campaignId, squadId = 0 }, caller) {
      const squad = tables.squads.get(squadId) ?? tables.formerSquads.get(squadId)
      if (!squad) throw refuse('This squad no longer exists.', Code.NotFound)
      requireRole(tables, caller, squad.groupId)
      const campaign = find(campaignId)
      return {
        stats: [...ofSquad(campaign, squadId)].map((userId) => ({
          userId,
          ...statsOf(deedsOf(tables, campaign, userId, squad.groupId)),
        })),
      }
    },

    /** The caller, their squads and their teams, each with its place among all that the campaign is for. */
    globalRank({ campaignId, userId = 0 }, caller) {
      if (userId !== caller.uid) throw refuse('You can only see your own places.')
      const campaign = find(campaignId)
      const teams = tables.groups
        .all()
        .filter(({ id }) => isFor(tables, campaign, id))
        .map(({ id = 0 }) => ({ id, groupId: id, uids: participants(tables, campaign, id) }))
      const squads = teams
        .flatMap(({ id }) => squadsIn(tables, id, campaignId))
        .map(({ id = 0, groupId = 0 }) => ({ id, groupId, uids: ofSquad(campaign, id) }))
      const people = new Set(teams.flatMap(({ uids }) => [...uids]))

      const pointsBy = (uid: number, groupId?: number) => pointsOf(deedsOf(tables, campaign, uid, groupId))
      const placesOf = (all: typeof teams, type: GlobalRank_Type) => {
        const points = all.map(({ groupId, uids }) => sum([...uids], (uid) => pointsBy(uid, groupId)))
        return all.flatMap(({ id, uids }, index) =>
          uids.has(userId) ? { id, ...placeAmong(points, points[index] ?? 0), type } : [],
        )
      }
      return {
        results: [
          ...placesOf(teams, GlobalRank_Type.GROUP),
          ...placesOf(squads, GlobalRank_Type.SQUAD),
          {
            id: userId,
            ...placeAmong(
              [...people].map((uid) => pointsBy(uid)),
              pointsBy(userId),
            ),
            type: GlobalRank_Type.USER,
          },
        ],
      }
    },

    /** The one in the team who stood out most, for each distinction that anybody has earned. */
    getCampaignShoutOuts({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(id)
      const training = new Map<number, { readonly efforts: number[]; pictures: number }>()
      for (const { uid = 0, effort, images } of workoutsIn(tables, campaign, groupId)) {
        const own = training.get(uid) ?? { efforts: [], pictures: 0 }
        if (effort) own.efforts.push(effort)
        own.pictures += images.length
        training.set(uid, own)
      }
      const members = Array.from(participants(tables, campaign, groupId), (uid) => ({
        uid,
        deeds: deedsOf(tables, campaign, uid, groupId),
        ...(training.get(uid) ?? { efforts: [], pictures: 0 }),
      }))
      const values: Readonly<Record<ShoutOut, (member: (typeof members)[number]) => number>> = {
        [ShoutOut.ENGAGEMENTS]: ({ deeds }) => deeds.likes + deeds.comments,
        [ShoutOut.LIKES_GIVEN]: ({ deeds }) => deeds.likes,
        [ShoutOut.AVERAGE_EFFORT]: ({ efforts }) =>
          sum(efforts, (effort) => effort) / Math.max(efforts.length, 1),
        [ShoutOut.WORKOUT_PICTURES]: ({ pictures }) => pictures,
      }
      return {
        shoutOuts: Object.entries(values).flatMap(([type, valueFor]) => {
          const best = members
            .map((member) => ({ uid: member.uid, value: valueFor(member) }))
            .reduce((one, other) => (other.value > one.value ? other : one), { uid: 0, value: 0 })
          const winner = tables.users.get(best.uid)
          const [user] = visibleTo(tables, caller.uid, winner ? [winner] : [])
          return user ? { user, value: best.value, type: Number(type) as ShoutOut } : []
        }),
      }
    },

    /** The most frequent first. */
    getCampaignWorkoutsActivityCount({ id, groupId }, caller) {
      requireRole(tables, caller, groupId)
      const campaign = find(id)
      return {
        counts: countActivities(workoutsIn(tables, campaign, groupId)),
        athletesCount: athletesIn(tables, campaign, groupId),
      }
    },
  }
})

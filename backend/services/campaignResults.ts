import type { Campaign } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Squad } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { dateOf } from '../../src/gateway/wire'
import { type CalendarDate, toCalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { timeOf } from '../dates'
import type { CampaignDay, Tables } from '../tables'
import { endOf, pointsOf, startOf } from './campaignPoints'

// Who takes part in a campaign, and what they did for it.

/** Teams and squads count as they are now, and for a finished campaign as they were at its end. */
export const momentOf = (campaign: Campaign | undefined) =>
  Math.min(now(), campaign ? endOf(campaign) - 1 : Number.POSITIVE_INFINITY)

/** The squads of a team that compete in a campaign: those made for it, and those that are for every one. */
export function squadsIn(tables: Tables, groupId: number | undefined, campaignId?: number): Squad[] {
  const moment = momentOf(tables.campaigns.get(campaignId ?? 0))
  const former = tables.formerSquads.by('groupId', groupId)
  return [...tables.squads.by('groupId', groupId), ...former.filter((one) => moment < timeOf(one.updatedAt))]
    .filter(({ createdAt }) => timeOf(createdAt) <= moment)
    .filter((squad) => squad.campaignId === undefined || squad.campaignId === campaignId)
    .sort((one, other) => (one.id ?? 0) - (other.id ?? 0))
}

/** Who takes part for a team or a squad. */
export function participants(
  { memberships }: Tables,
  campaign: Campaign | undefined,
  parentId: number | undefined,
  type = Membership_Type.GROUP,
): ReadonlySet<number> {
  const moment = momentOf(campaign)
  const lasting = memberships
    .by('parentId', parentId)
    .filter(
      (one) => one.type === type && timeOf(one.start) <= moment && !(one.end && timeOf(one.end) <= moment),
    )
  return new Set(lasting.map(({ uid = 0 }) => uid))
}

/** Adds up what some people did for a campaign, all of it or until a day. */
export function resultsOf(tables: Tables, campaign: Campaign) {
  const days = new Map<number, CampaignDay[]>()
  for (const day of daysOf(tables, campaign)) {
    const known = days.get(day.uid)
    if (known) known.push(day)
    else days.set(day.uid, [day])
  }
  return (uids: Iterable<number>, until?: CalendarDate) => {
    const total = { points: 0, workouts: 0, activeTime: 0, distance: 0 }
    for (const uid of uids)
      for (const day of days.get(uid) ?? []) {
        if (until && day.date > until) continue
        total.points += pointsOf(day)
        total.workouts += day.workouts
        total.activeTime += day.activeTime
        total.distance += day.distance
      }
    return { ...total, activeTime: Math.round(total.activeTime) }
  }
}

/** What was done for a campaign on each day, by one person or by everybody. */
export const daysOf = ({ campaignDays }: Tables, { id = 0 }: Campaign, uid = 0): readonly CampaignDay[] =>
  uid
    ? campaignDays.by('uid', uid).filter(({ campaignId }) => campaignId === id)
    : campaignDays.by('campaignId', id)

/** What a team did for a campaign until a day: a total for each member, or the days of the one asked for. */
export function campaignSummaries(
  tables: Tables,
  campaign: Campaign,
  { groupId, uid, until }: { groupId?: number; uid?: number; until?: CalendarDate },
) {
  const members = participants(tables, campaign, groupId)
  const results = resultsOf(tables, campaign)
  const firstDay = toCalendarDate(startOf(campaign))
  const summaries = uid
    ? daysOf(tables, campaign, uid)
        .filter(({ date }) => !until || date <= until)
        .map((day) => ({ ...day, points: pointsOf(day) }))
    : [...members].map((each) => ({ uid: each, date: firstDay, ...results([each], until) }))
  return summaries
    .filter((one) => members.has(one.uid) && (one.points > 0 || one.workouts > 0))
    .map(({ uid, date, distance, activeTime: time, workouts: count, points }) => ({
      uid,
      date: dateOf(date),
      distance,
      time,
      count,
      points,
      campaignId: campaign.id,
    }))
}

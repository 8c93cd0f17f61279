import { create, type MessageInitShape } from '@bufbuild/protobuf'
import type { Date as WireDate } from '../../protocol/gen/google/type/date_pb'
import type { Campaign } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import {
  type Membership,
  Membership_Type,
  MembershipRole,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Squad } from '../../protocol/gen/halvex/app/v3/squads_pb'
import {
  type ListWorkoutSummariesResponseSchema,
  WorkoutSummarySchema,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { type CalendarDate, toCalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { dateOf, timeOf } from '../dates'
import { memoized } from '../memoized'
import type { CampaignDay, Deeds, Participation, Tables } from '../tables'
import { endOf, keyOf, nothing, pointsOf, startOf, totalOf } from './campaignPoints'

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

/** The memberships of a team or a squad that count for a campaign. */
function membershipsFor(
  { memberships }: Tables,
  campaign: Campaign | undefined,
  parentId: number | undefined,
  type: Membership_Type,
): readonly Membership[] {
  const moment = momentOf(campaign)
  return memberships
    .by('parentId', parentId)
    .filter(
      (one) => one.type === type && timeOf(one.start) <= moment && !(one.end && timeOf(one.end) <= moment),
    )
}

/** Who takes part for a team or a squad. */
export const participants = (
  tables: Tables,
  campaign: Campaign | undefined,
  parentId: number | undefined,
  type = Membership_Type.GROUP,
): ReadonlySet<number> => new Set(membershipsFor(tables, campaign, parentId, type).map(({ uid = 0 }) => uid))

/** How many of a team could take part: its athletes, and whoever else earned points. */
export function athletesIn(tables: Tables, campaign: Campaign, groupId: number | undefined): number {
  const athletes = membershipsFor(tables, campaign, groupId, Membership_Type.GROUP).filter(
    ({ role, uid = 0 }) =>
      role === MembershipRole.ATHLETE ||
      role === MembershipRole.CAPTAIN ||
      hasTakenPart(deedsOf(tables, campaign, uid)),
  )
  return new Set(athletes.map(({ uid }) => uid)).size
}

const hasTakenPart = (deeds: Deeds) => pointsOf(deeds) > 0 || deeds.workouts > 0

const participationOf = ({ participations }: Tables, { id = 0 }: Campaign, uid: number) =>
  participations.get(keyOf({ campaignId: id, uid }))

/** The deeds of one person for a campaign, altogether. */
export const deedsOf = (tables: Tables, campaign: Campaign, uid: number): Deeds =>
  participationOf(tables, campaign, uid)?.total ?? nothing

/** The days on which one person, or without one anybody, did something for a campaign. */
export const daysOf = (tables: Tables, campaign: Campaign, uid?: number): readonly CampaignDay[] =>
  uid
    ? (participationOf(tables, campaign, uid)?.days ?? [])
    : tables.participations.by('campaignId', campaign.id ?? 0).flatMap(({ days }) => days)

const summaryOf = ({ id: campaignId }: Campaign, uid: number, date: WireDate, deeds: Deeds) => ({
  uid,
  date,
  distance: deeds.distance,
  time: deeds.activeTime,
  count: deeds.workouts,
  points: pointsOf(deeds),
  campaignId,
})

const firstDayOf = (campaign: Campaign) => dateOf(toCalendarDate(startOf(campaign)))

/** The board of a campaign. */
const totalIn = memoized(({ uid, total }: Participation, campaign: Campaign) =>
  hasTakenPart(total)
    ? create(WorkoutSummarySchema, summaryOf(campaign, uid, firstDayOf(campaign), total))
    : undefined,
)

/** The deeds of a team for a campaign until a day: a total for each member, or the days of the one asked for. */
export function campaignSummaries(
  tables: Tables,
  campaign: Campaign,
  { groupId, uid, until }: { groupId?: number; uid?: number; until?: CalendarDate },
): MessageInitShape<typeof ListWorkoutSummariesResponseSchema> {
  const isWhole = !until || toCalendarDate(momentOf(campaign)) <= until
  const daysUntil = (uid: number) =>
    daysOf(tables, campaign, uid).filter(({ date }) => isWhole || date <= until)
  const members = participants(tables, campaign, groupId)
  if (uid) {
    const days = members.has(uid) ? daysUntil(uid) : []
    return { summaries: days.map((day) => summaryOf(campaign, uid, dateOf(day.date), day)) }
  }
  if (isWhole) {
    const parts = [...members].flatMap((uid) => participationOf(tables, campaign, uid) ?? [])
    return { summaries: parts.flatMap((part) => totalIn(part, campaign) ?? []) }
  }
  const firstDay = firstDayOf(campaign)
  return {
    summaries: Array.from(members, (uid) =>
      summaryOf(campaign, uid, firstDay, totalOf(daysUntil(uid))),
    ).filter(({ points, count }) => points > 0 || count > 0),
  }
}

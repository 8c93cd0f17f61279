import { create, type MessageInitShape } from '@bufbuild/protobuf'
import type { Date as WireDate } from '../../protocol/gen/google/type/date_pb'
import type { Campaign } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import {
  type Membership,
  Membership_Type,
  MembershipRole,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Squad } from '../../protocol/gen/halvex/app/v3/squads_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  type ListWorkoutSummariesResponseSchema,
  WorkoutSummarySchema,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { dateIn } from '../../src/lib/dateIn'
import { type CalendarDate, toCalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { dateOf, timeOf } from '../dates'
import { memoized } from '../memoized'
import type { CampaignDay, Deeds, Participation, Tables } from '../tables'
import { totalsOf, trainedOn } from '../training/results'
import { endOf, isFor, keyOf, nothing, pointsOf, startOf, sum, totalOf } from './campaignPoints'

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
      hasTakenPart(deedsOf(tables, campaign, uid, groupId)),
  )
  return new Set(athletes.map(({ uid }) => uid)).size
}

const hasTakenPart = (deeds: Deeds) => pointsOf(deeds) > 0 || deeds.workouts > 0

/** What somebody did for a campaign, or what of it counts in a team. */
function participationOf(tables: Tables, campaign: Campaign, uid: number, groupId?: number) {
  const whole = tables.participations.get(keyOf({ campaignId: campaign.id ?? 0, uid }))
  return whole && groupId && isInSeveral(tables, campaign, uid) ? partIn(tables, whole, groupId) : whole
}

/** Whether somebody takes part with several teams, or has changed from one to another. */
function isInSeveral(tables: Tables, campaign: Campaign, uid: number): boolean {
  const memberships = tables.memberships.by('uid', uid)
  // Hardly anybody is, and a board asks for everybody.
  if (teamsAmong(memberships).size < 2) return false
  const then = memberships.filter(({ start }) => timeOf(start) <= momentOf(campaign))
  return [...teamsAmong(then)].filter((team) => isFor(tables, campaign, team)).length > 1
}

const teamsAmong = memoized(
  (memberships: readonly Membership[]): ReadonlySet<number> =>
    new Set(
      memberships.flatMap(({ type, parentId = 0 }) => (type === Membership_Type.GROUP ? parentId : [])),
    ),
)

const isShownIn = ({ groupWorkouts }: Tables, { id }: Workout, groupId: number | undefined): boolean =>
  groupWorkouts.by('workoutId', id).some((share) => share.groupId === groupId)

/** The workouts that the team is shown, and whatever else somebody did since they joined it. */
function partIn(tables: Tables, whole: Participation, groupId: number): Participation {
  const { campaignId, uid } = whole
  const starts = tables.memberships.by('uid', uid).filter(({ parentId }) => parentId === groupId)
  const joined = dateIn(
    tables.groups.get(groupId)?.timezone,
    Math.min(...starts.map(({ start }) => timeOf(start))),
  )
  const elsewhere = tables.workouts
    .by('uid', uid)
    .filter((workout) => workout.campaignId === campaignId && !isShownIn(tables, workout, groupId))
  const days = whole.days.map((day): CampaignDay => {
    const hidden = elsewhere.filter((workout) => trainedOn(workout) === day.date)
    return {
      ...(day.date < joined ? nothing : day),
      uid,
      date: day.date,
      workouts: day.workouts - hidden.length,
      workoutPoints: day.workoutPoints - sum(hidden, ({ points = 0 }) => points),
      activeTime: day.activeTime - sum(hidden, (workout) => totalsOf(workout).seconds),
      distance: day.distance - sum(hidden, (workout) => totalsOf(workout).meters),
    }
  })
  return { ...whole, days, total: totalOf(days) }
}

/** The workouts that count for a campaign in a team, one after the other: a large team's would fill the memory. */
export function* workoutsIn(tables: Tables, campaign: Campaign, groupId: number | undefined) {
  const members = participants(tables, campaign, groupId)
  const inSeveral = new Set([...members].filter((uid) => isInSeveral(tables, campaign, uid)))
  for (const workout of tables.workouts.latest('campaignId', campaign.id)) {
    const { uid = 0 } = workout
    if (members.has(uid) && (!inSeveral.has(uid) || isShownIn(tables, workout, groupId))) yield workout
  }
}

/** The deeds of one person for a campaign altogether, or as they count in a team. */
export const deedsOf = (tables: Tables, campaign: Campaign, uid: number, groupId?: number): Deeds =>
  participationOf(tables, campaign, uid, groupId)?.total ?? nothing

/** The same by day. */
export const daysOf = (
  tables: Tables,
  campaign: Campaign,
  uid: number,
  groupId?: number,
): readonly CampaignDay[] => participationOf(tables, campaign, uid, groupId)?.days ?? []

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

interface CampaignQuery {
  readonly groupId: number | undefined
  readonly uid: number | undefined
  /** Whether it is their own page, on which everything counts. */
  readonly isOwn: boolean
  readonly until: CalendarDate | undefined
}

/** The deeds of a team for a campaign until a day: a total for each member, or the days of the one asked for. */
export function campaignSummaries(
  tables: Tables,
  campaign: Campaign,
  { groupId, uid, isOwn, until }: CampaignQuery,
): MessageInitShape<typeof ListWorkoutSummariesResponseSchema> {
  // Whoever asks for all of it names its last day, by their own clock.
  const isWhole = !until || dateIn('Etc/GMT+12', endOf(campaign) - 1) <= until
  const daysUntil = (uid: number) =>
    daysOf(tables, campaign, uid, isOwn ? undefined : groupId).filter(({ date }) => isWhole || date <= until)
  const members = participants(tables, campaign, groupId)
  if (uid) {
    const days = members.has(uid) ? daysUntil(uid) : []
    return { summaries: days.map((day) => summaryOf(campaign, uid, dateOf(day.date), day)) }
  }
  if (isWhole) {
    const parts = [...members].flatMap((uid) => participationOf(tables, campaign, uid, groupId) ?? [])
    return { summaries: parts.flatMap((part) => totalIn(part, campaign) ?? []) }
  }
  const firstDay = firstDayOf(campaign)
  return {
    summaries: Array.from(members, (uid) =>
      summaryOf(campaign, uid, firstDay, totalOf(daysUntil(uid))),
    ).filter(({ points, count }) => points > 0 || count > 0),
  }
}

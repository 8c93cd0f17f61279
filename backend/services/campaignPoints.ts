import { type Timestamp, timestampFromMs } from '@bufbuild/protobuf/wkt'
import type { Campaign } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { type Like, Like_Type } from '../../protocol/gen/halvex/app/v3/likes_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { dateIn } from '../../src/lib/dateIn'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import type { Data } from '../data/data'
import type { Table } from '../data/table'
import { timeOf } from '../dates'
import type { Deeds, Participation, Tables } from '../tables'
import { activityOf, totalsOf, trainedAt } from '../training/results'

// The points of a running campaign: what earns them, and in which campaign it counts.

export const startOf = ({ start }: Campaign): number => timeOf(start)
export const endOf = ({ end }: Campaign): number => timeOf(end)

const runsAt = (campaign: Campaign, time: number) => startOf(campaign) <= time && time < endOf(campaign)

export const sum = <Item>(items: readonly Item[], value: (item: Item) => number): number =>
  items.reduce((total, item) => total + value(item), 0)

type TeamId = number | undefined

/** Whether a team can take part. */
export const isFor = ({ groups }: Tables, { sport }: Campaign, groupId: TeamId): boolean =>
  sport === undefined || sport === groups.get(groupId ?? 0)?.sport

/** The campaign for what somebody did then: that of the first of the teams in which it counts, given their own. */
function campaignOf(
  tables: Tables,
  uid: number,
  time: number,
  teamsOf: (own: readonly TeamId[]) => readonly TeamId[],
) {
  const running = tables.campaigns.all().filter((campaign) => runsAt(campaign, time))
  if (running.length === 0) return undefined
  const own = tables.memberships
    .by('uid', uid)
    .filter(({ type, role }) => type === Membership_Type.GROUP && role !== MembershipRole.BOT)
    .filter(({ end }) => !end || time < timeOf(end))
    .map(({ parentId }) => parentId)
  return teamsOf(own)
    .filter((team) => own.includes(team))
    .map((team) => running.find((campaign) => isFor(tables, campaign, team)))
    .find((campaign) => campaign !== undefined)
}

interface Deed {
  readonly uid?: number
  readonly timezone?: string
  readonly createdAt?: Timestamp
}

/** How a kind of deed counts. */
interface Kind<Done extends Deed> {
  readonly table: Table<Done, 'uid'>
  /** In which teams it counts, the one in which it was done before others of the same person. */
  teamsOf(deed: Done, own: readonly TeamId[]): readonly TeamId[]
  /** When it was done, if not when it was written down. */
  doneAt?(deed: Done): number
  /** What the deeds of one day earn together. */
  earned(campaign: Campaign, done: readonly Done[]): Partial<Deeds>
}

const twoDays = 2 * day

/**
 * Keeps what each day earns. It is counted again whenever something comes, changes or goes that somebody did on it,
 * until the campaign ends: from then on it is history.
 */
export function keepPoints(data: Data, tables: Tables): void {
  const { campaigns, participations } = tables
  // Older data has campaigns whose days were never kept. A small table says so, for the other one may be large.
  const kept = data.values<boolean>('kept')
  let isCatchingUp =
    !kept.get('participations') && campaigns.all().length > 0 && participations.all().length === 0
  const isOpen = (campaign: Campaign) => isCatchingUp || now() < endOf(campaign)

  function follow<Done extends Deed>({ table, teamsOf, earned, ...kind }: Kind<Done>) {
    const doneAt = kind.doneAt ?? (({ createdAt }: Done) => timeOf(createdAt))
    const doneOn = (deed: Done) => dateIn(deed.timezone, doneAt(deed))

    function count(deed: Done) {
      const open = campaigns.all().filter(isOpen)
      if (!open.some((campaign) => runsAt(campaign, doneAt(deed)))) return
      const { uid = 0 } = deed
      const date = doneOn(deed)
      const done = table
        .by('uid', deed.uid)
        .filter((other) => Math.abs(doneAt(other) - doneAt(deed)) < twoDays && doneOn(other) === date)
        .map((other) => ({
          other,
          campaign: campaignOf(tables, uid, doneAt(other), (own) => teamsOf(other, own)),
        }))
      for (const campaign of open) {
        const { id: campaignId = 0 } = campaign
        const own = done.filter((one) => one.campaign === campaign).map(({ other }) => other)
        const known = participations.get(keyOf({ campaignId, uid }))?.days ?? []
        const before = known.find((one) => one.date === date)
        if (!before && own.length === 0) continue
        const counted = { ...nothing, ...before, ...earned(campaign, own), uid, date }
        const days = [...known.filter((one) => one !== before), counted]
        participations.put(keyOf({ campaignId, uid }), { campaignId, uid, days, total: totalOf(days) })
      }
    }

    table.watch((before, after) => {
      if (before) count(before)
      if (after) count(after)
    })
    if (isCatchingUp) table.all().forEach(count)
    return count
  }

  const { announcements, chats, comments, groupWorkouts, journalResponses, likes, messages, workouts } =
    tables
  const teamOfPost = (id = 0) => announcements.get(id)?.groupId
  function teamOfLike({ type, parentId = 0 }: Like): TeamId {
    if (type === Like_Type.MESSAGE) return chats.get(messages.get(parentId)?.chatId ?? 0)?.groupId
    return teamOfPost(type === Like_Type.COMMENT ? comments.get(parentId)?.announcementId : parentId)
  }

  follow({
    table: journalResponses,
    teamsOf: ({ groupId }, own) => [groupId, ...own],
    earned: ({ rules }, { length }) => ({ checkinPoints: length > 0 ? (rules?.checkInPoints ?? 0) : 0 }),
  })
  follow({
    table: likes,
    teamsOf: (like, own) => [teamOfLike(like), ...own],
    earned: ({ rules }, { length }) => ({
      likes: length,
      likePoints: upTo(rules?.likeDailyMax, rules?.likePoints, length),
    }),
  })
  follow({
    table: comments,
    teamsOf: ({ announcementId }, own) => [teamOfPost(announcementId), ...own],
    earned: ({ rules }, { length }) => ({
      comments: length,
      commentPoints: upTo(rules?.commentDailyMax, rules?.commentPoints, length),
    }),
  })
  const countWorkout = follow({
    table: workouts,
    doneAt: trainedAt,
    // Only in those that are shown it, and first in that of its event.
    teamsOf({ id, calendarId }) {
      const shown = groupWorkouts.by('workoutId', id).map(({ groupId }) => groupId)
      const ofEvent = tables.calendarEntries.get(calendarId ?? 0)?.groupId
      return shown.includes(ofEvent) ? [ofEvent, ...shown] : shown
    },
    earned(campaign, done) {
      const points = trainingPoints(campaign, done)
      for (const [index, workout] of done.entries())
        if (workout.campaignId !== campaign.id || workout.points !== points[index])
          workouts.put(workout.id ?? 0, { ...workout, campaignId: campaign.id, points: points[index] })
      const totals = done.map(totalsOf)
      return {
        workoutPoints: sum(points, (each) => each),
        workouts: done.length,
        activeTime: sum(totals, ({ seconds }) => seconds),
        distance: sum(totals, ({ meters }) => meters),
      }
    },
  })
  // The teams that see a workout decide for which campaign it counts: where they change, it earns its points anew.
  groupWorkouts.watch((before, after) => {
    const workout = workouts.get((after ?? before)?.workoutId ?? 0)
    const campaign = campaigns.get(workout?.campaignId ?? 0)
    if (workout && campaign && isOpen(campaign))
      workouts.put(workout.id ?? 0, { ...workout, campaignId: undefined, points: undefined })
    else if (workout) countWorkout(workout)
  })
  isCatchingUp = false
  if (!kept.get('participations')) kept.put('participations', true)

  // Finished campaigns still show the squads that are deleted later.
  tables.squads.watch((squad, after) => {
    if (squad && !after)
      tables.formerSquads.put(squad.id ?? 0, { ...squad, updatedAt: timestampFromMs(now()) })
  })
}

export const keyOf = ({ campaignId, uid }: Pick<Participation, 'campaignId' | 'uid'>) =>
  `${campaignId} ${uid}`

export const nothing: Deeds = {
  workoutPoints: 0,
  checkinPoints: 0,
  likePoints: 0,
  commentPoints: 0,
  likes: 0,
  comments: 0,
  workouts: 0,
  activeTime: 0,
  distance: 0,
}

/** The sum of several days, or of several people. */
export function totalOf(deeds: Iterable<Deeds>): Deeds {
  const total = { ...nothing }
  for (const each of deeds) {
    total.workoutPoints += each.workoutPoints
    total.checkinPoints += each.checkinPoints
    total.likePoints += each.likePoints
    total.commentPoints += each.commentPoints
    total.likes += each.likes
    total.comments += each.comments
    total.workouts += each.workouts
    total.activeTime += each.activeTime
    total.distance += each.distance
  }
  return total
}

const upTo = (dailyMax: number | undefined, each = 0, count = 0) => Math.min(dailyMax ?? each, count * each)

/** The points of a day's workouts, in the order in which they were logged: some activities have a maximum a day. */
function trainingPoints(campaign: Campaign, workouts: readonly Workout[]): number[] {
  const { rules } = campaign
  const earned = new Map<string, number>()
  return workouts.map((workout) => {
    const name = activityOf(workout)
    const minutes = totalsOf(workout).seconds / 60
    const full = (rules?.points[name] ?? 0) + minutes * (rules?.pointsPerMinute[name] ?? 0)
    const before = earned.get(name) ?? 0
    const left = Math.max(0, (rules?.max[name] ?? Number.POSITIVE_INFINITY) - before)
    const counts = minutes >= (rules?.thresholds[name] ?? 0)
    const points = counts ? Math.min(full * (rules?.pointsMultiplier ?? 1), left) : 0
    earned.set(name, before + points)
    return Math.round(points + bonusOf(campaign, workout))
  })
}

function bonusOf({ rules }: Campaign, { notes, images, effort = 0 }: Workout): number {
  return (
    (notes ? (rules?.workoutReflectionPoints ?? 0) : 0) +
    (images.length > 0 ? (rules?.workoutImagePoints ?? 0) : 0) +
    (effort >= 1 ? (rules?.workoutEffortPoints ?? 0) : 0)
  )
}

export const socialPointsOf = ({ likePoints, commentPoints }: Deeds): number => likePoints + commentPoints

export const pointsOf = (deeds: Deeds): number =>
  deeds.workoutPoints + deeds.checkinPoints + socialPointsOf(deeds)

/** Makes a comment, like or check-in, and adds the points that it earns in a running campaign. */
export function rewarded<Post extends object>(
  { participations }: Tables,
  uid: number,
  post: () => Post,
): Post & { readonly points?: number } {
  const earned = () => sum(participations.by('uid', uid), ({ total }) => pointsOf(total))
  const before = earned()
  const posted = post()
  const points = earned() - before
  return points > 0 ? { ...posted, points } : posted
}

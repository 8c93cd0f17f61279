import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { Campaign } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type, MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { isSameDayAs, midnight } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { activeMemberships } from '../rights'
import type { Tables } from '../tables'
import { activityOf, timeOf, totalsOf } from '../training/results'

// How people earn points while a campaign runs.

const ms = (time: Timestamp | undefined) => (time ? timestampMs(time) : 0)

const runsAt = ({ start, end }: Campaign, time: number) => ms(start) <= time && time < ms(end)

/** Those that a team can take part in. */
export function campaignsFor({ campaigns, groups }: Tables, groupId: number | undefined): Campaign[] {
  const group = groups.get(groupId ?? 0)
  return campaigns.all().filter(({ sport }) => sport === undefined || sport === group?.sport)
}

/** The campaign in which somebody takes part at a time. */
function campaignOf(tables: Tables, uid: number | undefined, time: number): Campaign | undefined {
  if (!tables.campaigns.all().some((campaign) => runsAt(campaign, time))) return undefined
  return activeMemberships(tables, Membership_Type.GROUP)
    .filter((membership) => membership.uid === uid && membership.role !== MembershipRole.BOT)
    .flatMap(({ parentId }) => campaignsFor(tables, parentId))
    .find((campaign) => runsAt(campaign, time))
}

function bonusOf({ rules }: Campaign, { notes, images, effort = 0 }: Workout): number {
  return (
    (notes ? (rules?.workoutReflectionPoints ?? 0) : 0) +
    (images.length > 0 ? (rules?.workoutImagePoints ?? 0) : 0) +
    (effort >= 1 ? (rules?.workoutEffortPoints ?? 0) : 0)
  )
}

/** What the training itself earns: up to a maximum for each activity and day. */
function trainingPoints(tables: Tables, campaign: Campaign, workout: Workout): number {
  const { points, pointsPerMinute, thresholds, max, pointsMultiplier = 1 } = campaign.rules ?? {}
  const name = activityOf(workout)
  const minutes = totalsOf(workout).seconds / 60
  if (minutes < (thresholds?.[name] ?? 0)) return 0
  const earned = ((points?.[name] ?? 0) + minutes * (pointsPerMinute?.[name] ?? 0)) * pointsMultiplier
  const limit = max?.[name]
  if (limit === undefined) return earned
  const before = tables.workouts
    .all()
    .filter(
      (other) =>
        other.id !== workout.id &&
        other.uid === workout.uid &&
        other.campaignId === campaign.id &&
        activityOf(other) === name &&
        isSameDayAs(timeOf(other), timeOf(workout)),
    )
    .reduce((sum, other) => sum + (other.points ?? 0) - bonusOf(campaign, other), 0)
  return Math.min(earned, Math.max(0, limit - before))
}

/** A workout with what it earns in the campaign of its day. Once that has ended, its results stay as they are. */
export function withPoints(tables: Tables, workout: Workout): Workout {
  const campaign = campaignOf(tables, workout.uid, timeOf(workout))
  if (campaign && !runsAt(campaign, now())) return workout
  const points =
    campaign && Math.round(trainingPoints(tables, campaign, workout) + bonusOf(campaign, workout))
  return { ...workout, campaignId: campaign?.id, points }
}

/** What somebody earned on a day beside their workouts. */
export interface DailyPoints {
  readonly uid: number
  readonly day: number
  readonly socialPoints: number
  readonly checkinPoints: number
}

interface Deed {
  readonly uid?: number
  readonly createdAt?: Timestamp
}

/** Likes and comments earn points up to a daily maximum, a check-in once a day: of one person, or of everybody. */
export function dailyPoints(tables: Tables, campaign: Campaign, only?: number): readonly DailyPoints[] {
  const { likePoints, commentPoints, checkInPoints, likeDailyMax, commentDailyMax } = campaign.rules ?? {}
  const days = new Map<string, DailyPoints>()

  function count(deeds: readonly Deed[], field: 'socialPoints' | 'checkinPoints', each = 0, dailyMax = each) {
    const earned = new Map<string, number>()
    for (const { uid = 0, createdAt } of deeds) {
      if (only !== undefined && uid !== only) continue
      const time = ms(createdAt)
      if (!runsAt(campaign, time)) continue
      const day = midnight(time)
      const key = `${uid} ${day}`
      const before = earned.get(key) ?? 0
      const points = Math.min(each, dailyMax - before)
      if (points <= 0) continue
      earned.set(key, before + points)
      const known = days.get(key) ?? { uid, day, socialPoints: 0, checkinPoints: 0 }
      days.set(key, { ...known, [field]: known[field] + points })
    }
  }
  count(tables.likes.all(), 'socialPoints', likePoints, likeDailyMax)
  count(tables.comments.all(), 'socialPoints', commentPoints, commentDailyMax)
  count(tables.journalResponses.all(), 'checkinPoints', checkInPoints)
  return [...days.values()]
}

/** What somebody posts, with what it earns in a running campaign. */
export function rewarded<Post extends object>(
  tables: Tables,
  uid: number,
  post: () => Post,
): Post & { readonly points?: number } {
  const campaign = campaignOf(tables, uid, now())
  if (!campaign) return post()
  const earned = () =>
    dailyPoints(tables, campaign, uid).reduce(
      (sum, { socialPoints, checkinPoints }) => sum + socialPoints + checkinPoints,
      0,
    )
  const before = earned()
  const posted = post()
  const points = earned() - before
  return points > 0 ? { ...posted, points } : posted
}

import { create } from '@bufbuild/protobuf'
import { type Timestamp, timestampMs } from '@bufbuild/protobuf/wkt'
import type { Group_Sport } from '../../protocol/gen/halvex/app/v3/groups_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  ListWorkoutSummariesRequest_Time,
  UserBenchmarkSchema,
  type Workouts,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { dateIn } from '../../src/lib/dateIn'
import type { CalendarDate } from '../../src/lib/dates'
import { day } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { dateOf } from '../dates'
import { memoized } from '../memoized'
import { pageOf } from '../pages'
import { membersOf, refuse, requireRole } from '../rights'
import type { Caller, Rules } from '../service'
import { pointsOf, sum } from '../services/campaignPoints'
import { campaignSummaries, daysOf } from '../services/campaignResults'
import { benchmarksOf, entriesFor, resultsOf } from './benchmarks'
import { trainingDays } from './days'
import { comparisons, countActivities, inOrder, isLike, trainedAt, trainedOn } from './results'
import { visibleWorkouts } from './sharing'
import { countedFor, shownIn } from './shownTraining'

/** Lists of workouts, and what is worked out from them. */
export function statistics({ tables }: Backend) {
  /** The members of a team, or one person: without a team whoever is asked for, or the caller. */
  function athletesOf(caller: Caller, groupId: number | undefined, uid = 0): readonly number[] {
    if (!groupId) return [uid || caller.uid]
    requireRole(tables, caller, groupId)
    return [...membersOf(tables, groupId)].filter((member) => !uid || member === uid)
  }

  /** The workouts of each that count for the caller: on a board, for instance, those that the team is shown. */
  function countedOf(caller: Caller, groupId: number | undefined, uid?: number): Iterable<Workout>[] {
    const athletes = athletesOf(caller, groupId, uid)
    if (!groupId) {
      const maySee = visibleWorkouts(tables, caller.uid)
      return athletes.map((athlete) => tables.workouts.by('uid', athlete).filter(maySee))
    }
    return athletes.map((athlete) =>
      uid ? countedFor(tables, caller, groupId, athlete) : shownIn(tables, groupId, athlete),
    )
  }

  /** How somebody did in the standard tests, and how their team. */
  function benchmarksFor(
    caller: Caller,
    { groupId, userId = caller.uid }: { readonly groupId?: number; readonly userId?: number },
  ) {
    const sport = tables.groups.get(groupId ?? 0)?.sport
    return {
      own: benchmarksOf(sport, countedOf(caller, groupId, userId)),
      team: benchmarksOf(sport, countedOf(caller, groupId, groupId ? undefined : userId)),
    }
  }

  return {
    listWorkouts({ uid, groupId, where, orderBy, includeLastAttemptAndBest, ...page }, caller) {
      const athletes = athletesOf(caller, groupId, uid)
      const workoutsBy = new Map(athletes.map((athlete) => [athlete, tables.workouts.by('uid', athlete)]))
      const maySee = visibleWorkouts(tables, caller.uid)
      const found = where?.calendarId
        ? tables.workouts.by('calendarId', where.calendarId).filter(({ uid = 0 }) => workoutsBy.has(uid))
        : [...workoutsBy.values()].flat()
      const asked = found.filter((workout) => (!where || isLike(workout, where)) && maySee(workout))
      // The workouts of one event are looked at as a whole, so they come on one page. To compare them takes longer.
      const usualSize = where?.calendarId ? (includeLastAttemptAndBest ? 200 : 5000) : 20
      const { items, nextPageToken } = pageOf(inOrder(asked, orderBy), page, usualSize)
      return {
        workouts: items,
        nextPageToken,
        ...(includeLastAttemptAndBest && comparisons(items, workoutsBy, maySee)),
      }
    },

    listWorkoutActivities({ userId, groupId, campaignId, startTime, endTime, ...page }, caller) {
      const found = countedOf(caller, groupId, userId)
        .flatMap((workouts) => [...workouts])
        .filter((workout) => !campaignId || workout.campaignId === campaignId)
        .filter(isWithin(startTime, endTime))
        .filter(visibleWorkouts(tables, caller.uid))
      const { items, nextPageToken } = pageOf(inOrder(found, undefined), page)
      return { workouts: items, nextPageToken: nextPageToken || undefined }
    },

    listWorkoutSummaries({ userId, groupId, campaignId, time, startTime, endTime }, caller) {
      const campaign = tables.campaigns.get(campaignId ?? 0)
      const [from, until] = [dateOfMidnight(startTime), dateOfMidnight(endTime)]
      if (campaign && time === ListWorkoutSummariesRequest_Time.CAMPAIGN) {
        requireRole(tables, caller, groupId)
        return campaignSummaries(tables, campaign, {
          groupId,
          uid: userId,
          isOwn: userId === caller.uid,
          until,
        })
      }
      const isLong =
        time === ListWorkoutSummariesRequest_Time.YEAR || time === ListWorkoutSummariesRequest_Time.ALL
      const summaries = new Map<string, ReturnType<typeof emptySummary>>()
      /** One person has a total for each day or month; a team's members, who are compared, one for the period. */
      function summaryOf(uid: number | undefined, date: CalendarDate) {
        const part = isLong ? `${date.slice(0, 7)}-01` : date
        const key = userId ? part : String(uid)
        const summary = summaries.get(key) ?? emptySummary(uid, part)
        summaries.set(key, summary)
        return summary
      }
      for (const workouts of countedOf(caller, groupId, userId)) {
        for (const { uid, date, distance, time, count, points } of trainingDays(workouts)) {
          if (from && date < from) break
          if (until && date > until) continue
          const summary = summaryOf(uid, date)
          summary.distance += distance
          summary.time += time
          summary.count += count
          if (!campaign) summary.points += points
        }
      }
      const inTeam = userId === caller.uid ? undefined : groupId
      // Without a team one sees only what one has earned oneself.
      const earners = athletesOf(caller, groupId, userId).filter((uid) => groupId || uid === caller.uid)
      const days = campaign ? earners.flatMap((uid) => daysOf(tables, campaign, uid, inTeam)) : []
      for (const day of days) {
        const isAsked = !(from && day.date < from) && !(until && day.date > until)
        if (isAsked && pointsOf(day) > 0) summaryOf(day.uid, day.date).points += pointsOf(day)
      }
      return { summaries: [...summaries.values()].map((summary) => ({ ...summary, campaignId })) }
    },

    getTopWorkoutActivity({ userId, groupId, campaignId, start, end }, caller) {
      // What counts in a campaign lies within it, by whatever clocks.
      const isAsked = campaignId
        ? (workout: Workout) => workout.campaignId === campaignId
        : isWithin(start, end)
      const found = countedOf(caller, groupId, userId).flatMap((workouts) => [...workouts].filter(isAsked))
      const activities = countActivities(found).sort((one, other) => other.seconds - one.seconds)
      const [top] = activities
      if (!top?.seconds) return {}
      const { activity, count, seconds } = top
      const percentOfTotal = (seconds / sum(activities, (each) => each.seconds)) * 100
      return { topActivity: { activity, count, percentOfTotal } }
    },

    getWorkoutBenchmarks(asked, caller) {
      const { own, team } = benchmarksFor(caller, asked)
      return {
        benchmarks: entriesFor(own, team),
        // Only tests count: whoever has none yet is told how they would be compared.
        userWorkoutsCount: sum(own, ({ best }) => best?.count ?? 0),
      }
    },

    getWorkoutsByBenchmark(asked, caller) {
      const { own, team } = benchmarksFor(caller, asked)
      const maySee = visibleWorkouts(tables, caller.uid)
      // A result is for all members, but what its athlete says of it isn't for supporters.
      const shown = (workout?: Workout) => (workout && maySee(workout) ? workout : undefined)
      return {
        workouts: team.map(({ test, best }, index) => ({
          ...test,
          userWorkout: shown(own[index]?.best?.workout),
          teamWorkout: shown(best?.workout),
        })),
      }
    },

    listGroupBenchmarks({ groupId, userIds }, caller) {
      if (!groupId) throw refuse('Please select a team first.')
      requireRole(tables, caller, groupId)
      const members = [...membersOf(tables, groupId)]
      const asked = userIds.length > 0 ? members.filter((uid) => userIds.includes(uid)) : members
      const sport = tables.groups.get(groupId)?.sport
      return {
        users: asked.flatMap((uid) => userResults(countedFor(tables, caller, groupId, uid), sport) ?? []),
      }
    },
  } satisfies Partial<Rules<typeof Workouts>>
}

/** Who they are, the team's list tells; those without a result aren't named. */
const userResults = memoized((workouts: Iterable<Workout>, sport: Group_Sport | undefined) => {
  const benchmarks = resultsOf(sport, workouts)
  const [first] = workouts
  return benchmarks.length > 0 ? create(UserBenchmarkSchema, { uid: first?.uid, benchmarks }) : undefined
})

/** Periods name their first and last day, as midnights in UTC. */
const dateOfMidnight = (midnight: Timestamp | undefined): CalendarDate | undefined =>
  midnight && dateIn('UTC', timestampMs(midnight))

/** Whether somebody trained in a period, by the clocks where it was logged. */
function isWithin(start: Timestamp | undefined, end: Timestamp | undefined) {
  const [from, until] = [dateOfMidnight(start), dateOfMidnight(end)]
  // Clocks differ by less than a day, so most workouts need no calendar.
  const earliest = start ? timestampMs(start) - day : Number.NEGATIVE_INFINITY
  const latest = end ? timestampMs(end) + 2 * day : Number.POSITIVE_INFINITY
  return (workout: Workout): boolean => {
    const time = trainedAt(workout)
    if (time < earliest || time > latest) return false
    const date = trainedOn(workout)
    return !(from && date < from) && !(until && date > until)
  }
}

const emptySummary = (uid: number | undefined, date: CalendarDate) => ({
  uid,
  date: dateOf(date),
  distance: 0,
  time: 0,
  count: 0,
  points: 0,
})

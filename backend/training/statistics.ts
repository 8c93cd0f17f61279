import { create } from '@bufbuild/protobuf'
import { timestampMs } from '@bufbuild/protobuf/wkt'
import { DateSchema } from '../../protocol/gen/google/type/date_pb'
import type { Workout } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import {
  type ListWorkoutActivitiesRequest,
  ListWorkoutSummariesRequest_Time,
  type Workouts,
} from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { fromCalendarDate } from '../../src/lib/dates'
import type { Backend } from '../backend'
import { pageOf } from '../pages'
import { membersOf, refuse, requireRole } from '../rights'
import type { Rules } from '../service'
import { pointsOf } from '../services/campaignPoints'
import { campaignSummaries, daysOf } from '../services/campaignResults'
import { benchmarksOf, entriesFor } from './benchmarks'
import { activityOf, comparisons, inOrder, isLike, timeOf, totalsOf } from './results'
import { visibleWorkouts } from './sharing'

type Range = Pick<ListWorkoutActivitiesRequest, 'startTime' | 'endTime'>

/** Lists of workouts, and what is worked out from them. */
export function statistics({ tables }: Backend): Rules<typeof Workouts> {
  /** The workouts of a team's members, or, without a team, those that the caller may see. */
  function workoutsOf(
    caller: { readonly uid: number },
    groupId: number | undefined,
    uid: number | undefined,
  ) {
    const workouts = tables.workouts.all().filter((workout) => !uid || workout.uid === uid)
    if (!groupId) return workouts.filter(visibleWorkouts(tables, caller.uid))
    requireRole(tables, caller, groupId)
    const members = membersOf(tables, groupId)
    return workouts.filter((workout) => members.has(workout.uid ?? 0))
  }

  function benchmarksIn(caller: { readonly uid: number }, groupId: number | undefined) {
    const workouts = workoutsOf(caller, groupId, undefined)
    return benchmarksOf(tables.groups.get(groupId ?? 0)?.sport, workouts)
  }

  return {
    listWorkouts({ uid, groupId, where, orderBy, includeLastAttemptAndBest, ...page }, caller) {
      const all = workoutsOf(caller, groupId, uid).filter(visibleWorkouts(tables, caller.uid))
      const found = where ? all.filter((workout) => isLike(workout, where)) : all
      // What was logged for one training is looked at as a whole.
      const { items, nextPageToken } = pageOf(inOrder(found, orderBy), page, where?.calendarId ? 200 : 20)
      return {
        workouts: items,
        nextPageToken,
        ...(includeLastAttemptAndBest && comparisons(items, all)),
      }
    },

    listWorkoutActivities({ userId, groupId, campaignId, startTime, endTime, ...page }, caller) {
      const found = workoutsOf(caller, groupId, userId)
        .filter(visibleWorkouts(tables, caller.uid))
        .filter((workout) => !campaignId || workout.campaignId === campaignId)
        .filter((workout) => isWithin(timeOf(workout), { startTime, endTime }))
      const { items, nextPageToken } = pageOf(inOrder(found, undefined), page)
      return { workouts: items, nextPageToken: nextPageToken || undefined }
    },

    listWorkoutSummaries({ userId, groupId, campaignId, time, startTime, endTime }, caller) {
      const campaign = tables.campaigns.get(campaignId ?? 0)
      const [from, until] = [startTime, endTime].map(
        (day) => day && new Date(timestampMs(day)).toISOString().slice(0, 10),
      )
      if (campaign && time === ListWorkoutSummariesRequest_Time.CAMPAIGN) {
        requireRole(tables, caller, groupId)
        return { summaries: campaignSummaries(tables, campaign, { groupId, uid: userId, until }) }
      }
      const isLong =
        time === ListWorkoutSummariesRequest_Time.YEAR || time === ListWorkoutSummariesRequest_Time.ALL
      const summaries = new Map<string, ReturnType<typeof emptySummary>>()
      function summaryOf(uid: number | undefined, time: number) {
        const day = dayOf(time)
        if (isLong) day.day = 1
        const key = [uid, day.year, day.month, day.day].join('-')
        const summary = summaries.get(key) ?? emptySummary(uid, day)
        summaries.set(key, summary)
        return summary
      }
      for (const workout of workoutsOf(caller, groupId, userId)) {
        if (!isWithin(timeOf(workout), { startTime, endTime })) continue
        const summary = summaryOf(workout.uid, timeOf(workout))
        const { meters, seconds } = totalsOf(workout)
        summary.distance += meters
        summary.time += seconds
        summary.count += 1
        if (!campaign) summary.points += workout.points ?? 0
      }
      const members = membersOf(tables, groupId)
      for (const day of campaign ? daysOf(tables, campaign, userId) : [])
        if (members.has(day.uid) && !(from && day.date < from) && !(until && day.date > until))
          summaryOf(day.uid, fromCalendarDate(day.date)).points += pointsOf(day)
      return { summaries: [...summaries.values()].map((summary) => ({ ...summary, campaignId })) }
    },

    getTopWorkoutActivity({ userId, groupId, campaignId, start, end }, caller) {
      const found = workoutsOf(caller, groupId, userId)
        .filter((workout) => isWithin(timeOf(workout), { startTime: start, endTime: end }))
        .filter((workout) => !campaignId || workout.campaignId === campaignId)
      const counts = new Map<string, number>()
      for (const workout of found) {
        const name = activityOf(workout)
        counts.set(name, (counts.get(name) ?? 0) + 1)
      }
      const [top] = [...counts].sort(([, one], [, other]) => other - one)
      if (!top) return {}
      const [activity, count] = top
      return { topActivity: { activity, count, percentOfTotal: (count / found.length) * 100 } }
    },

    getWorkoutBenchmarks({ groupId, userId }, caller) {
      const benchmarks = entriesFor(userId, benchmarksIn(caller, groupId))
      return { benchmarks, userWorkoutsCount: workoutsOf(caller, groupId, userId).length }
    },

    getWorkoutsByBenchmark({ groupId, userId }, caller) {
      const maySee = visibleWorkouts(tables, caller.uid)
      const shown = (workout: Workout | undefined) => (workout && maySee(workout) ? workout : undefined)
      return {
        workouts: benchmarksIn(caller, groupId).map(({ benchmark, best, team }) => ({
          ...benchmark,
          userWorkout: shown(best.get(userId)?.workout),
          teamWorkout: shown(team?.workout),
        })),
      }
    },

    listGroupBenchmarks({ groupId, userIds }, caller) {
      if (!groupId) throw refuse('Please select a team first.')
      const benchmarks = benchmarksIn(caller, groupId)
      const members = membersOf(tables, groupId)
      const people = tables.users
        .all()
        .filter(({ uid = 0 }) => members.has(uid) && (userIds.length === 0 || userIds.includes(uid)))
      return {
        users: people.map(({ uid, firstName, lastName, image }) => ({
          uid,
          firstName,
          lastName,
          image,
          benchmarks: entriesFor(uid, benchmarks),
        })),
      }
    },
  }
}

/** Periods name their first and last day, as midnights in UTC. */
function isWithin(time: number, { startTime, endTime }: Range): boolean {
  const { year, month, day } = dayOf(time)
  const date = Date.UTC(year, month - 1, day)
  return !((startTime && date < timestampMs(startTime)) || (endTime && date > timestampMs(endTime)))
}

function dayOf(time: number) {
  const date = new Date(time)
  return { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() }
}

const emptySummary = (uid: number | undefined, day: ReturnType<typeof dayOf>) => ({
  uid,
  date: create(DateSchema, day),
  distance: 0,
  time: 0,
  count: 0,
  points: 0,
})

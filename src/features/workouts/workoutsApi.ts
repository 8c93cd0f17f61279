import { GroupWorkouts } from '../../../protocol/gen/halvex/app/v3/group_workouts_pb'
import {
  type LoadManagementEntry,
  LoadManagementEntry_TrainingStatus,
  LoadManagement as LoadManagements,
} from '../../../protocol/gen/halvex/app/v3/load_management_pb'
import { WorkoutSpecs } from '../../../protocol/gen/halvex/app/v3/workout_specs_pb'
import {
  type BenchmarkEntry as BenchmarkEntryMessage,
  type BenchmarkWorkout as BenchmarkWorkoutMessage,
  BenchmarkEntryUnit as EntryUnit,
  BenchmarkFilterUnit as FilterUnit,
  ListWorkoutSummariesRequest_Time,
  ListWorkoutsRequest_OrderBy_Direction,
  type UserBenchmark as UserBenchmarkMessage,
  type WorkoutSummary as WorkoutSummaryMessage,
  Workouts,
} from '../../../protocol/gen/halvex/app/v3/workouts_pb'
import { type Gateway, sentAs } from '../../gateway/gateway'
import { allPages } from '../../gateway/pages'
import { dateFrom, timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { BenchmarkFilterUnit } from '../../lib/benchmarks'
import type { Complete } from '../../lib/complete'
import { addDays, fromCalendarDate } from '../../lib/dates'
import type { TimeSeriesFilter, TimeSeriesRange } from '../timeSeries/timeSeries'
import type { BenchmarkEntry, BenchmarkEntryUnit, BenchmarkWorkout, UserBenchmark } from './benchmark'
import type { LoadManagement, LoadManagementTrainingStatus } from './loadManagement'
import type { CoreWorkout, Workout } from './workout'
import type { KnownWorkout, WorkoutInfo } from './workoutInfo'
import { groupWorkoutFrom, workoutFrom, workoutSpecFrom } from './workoutRecordsApi'
import { createRequest, type NewWorkout, updateRequest, whereLike } from './workoutRequestsApi'
import type { WorkoutSummary } from './workoutSummary'

const { DESCENDING } = ListWorkoutsRequest_OrderBy_Direction

/** Part of somebody's workouts; without another page the token is empty. */
export interface WorkoutsPage {
  readonly workouts: readonly Workout[]
  readonly nextPageToken: string
}

interface ActivitiesQuery {
  readonly uid: number
  readonly groupId?: number
  readonly campaignId?: number
  /** Without one, all of them. */
  readonly range?: TimeSeriesRange
  readonly pageToken?: string
}

interface SummariesQuery {
  readonly time: TimeSeriesFilter
  readonly range: TimeSeriesRange
  /** Ends a day earlier. */
  readonly dayBefore?: boolean
  /** Without one, everybody's. */
  readonly uid?: number
  readonly groupId?: number
  readonly campaignId?: number
}

export function createWorkoutsApi(gateway: Gateway) {
  const workouts = gateway.client(Workouts)
  const groupWorkouts = gateway.client(GroupWorkouts)
  const workoutSpecs = gateway.client(WorkoutSpecs)
  const loadManagements = gateway.client(LoadManagements)

  const pageFrom = (page: Awaited<ReturnType<typeof workouts.listWorkouts>>): Complete<WorkoutsPage> => ({
    workouts: gateway.records(page.workouts, workoutFrom),
    nextPageToken: page.nextPageToken ?? '',
  })

  return {
    createWorkout: async (workout: NewWorkout) =>
      workoutFrom(await workouts.createWorkout(createRequest(workout))),

    updateWorkout: async (
      stored: KnownWorkout,
      info: WorkoutInfo,
      images: readonly string[],
      submissionId?: string,
    ) => workoutFrom(await workouts.updateWorkout(updateRequest(stored, info, images), sentAs(submissionId))),

    async deleteWorkout(id: number, groupId: number | undefined, forAll?: boolean) {
      await workouts.deleteWorkout({ id, groupId, forAll })
    },

    /** By its own id, or by the one under which it is shown in a team. */
    getWorkout: async (which: { readonly id: number } | { readonly groupWorkoutId: number }) =>
      workoutFrom(await workouts.getWorkout(which)),

    /** Somebody's workouts, the newest first. */
    listWorkouts: async (uid: number, pageToken?: string) =>
      pageFrom(await workouts.listWorkouts({ uid, orderBy: { timestamp: DESCENDING }, pageToken })),

    /** How a team, or one of them, did in workouts of the same kind, the fastest first; of very many only these. */
    listWorkoutResults: async (like: CoreWorkout, groupId: number | undefined, uid: number | undefined) =>
      pageFrom(
        await workouts.listWorkouts({
          uid,
          groupId,
          where: whereLike(like),
          orderBy: { pace: DESCENDING },
          pageSize: 200,
        }),
      ),

    /** The workouts logged for a calendar entry. */
    async listCalendarWorkoutResults(calendarId: number, groupId: number) {
      const pages = await allPages((pageToken) =>
        workouts.listWorkouts({ groupId, where: { calendarId }, pageToken }),
      )
      return gateway.records(
        pages.flatMap((page) => page.workouts),
        workoutFrom,
      )
    },

    /** How each athlete who did them had done the last time, and at best: that is more than the workouts themselves. */
    async listCalendarComparisons(calendarId: number, groupId: number) {
      const pages = await allPages((pageToken) =>
        workouts.listWorkouts({ groupId, where: { calendarId }, includeLastAttemptAndBest: true, pageToken }),
      )
      const all = (list: 'lastAttempt' | 'personalBest') =>
        gateway.records(
          pages.flatMap((page) => page[list]),
          workoutFrom,
        )
      return { lastAttempt: all('lastAttempt'), personalBest: all('personalBest') }
    },

    async listActivities({ uid, groupId, campaignId, range, pageToken }: ActivitiesQuery) {
      const page = await workouts.listWorkoutActivities({
        userId: uid,
        groupId,
        campaignId,
        startTime: range && dayOf(range.start),
        endTime: range && dayOf(range.end),
        pageToken,
      })
      return {
        workouts: gateway.records(page.workouts, workoutFrom),
        nextPageToken: page.nextPageToken ?? '',
      }
    },

    async getSummaries(query: SummariesQuery) {
      const { time, range, dayBefore = false, uid, groupId, campaignId } = query
      const answer = await workouts.listWorkoutSummaries({
        groupId,
        userId: uid,
        campaignId,
        time: wireTime.to(time),
        startTime: dayOf(range.start),
        endTime: dayOf(dayBefore ? addDays(range.end, -1) : range.end),
      })
      return gateway.records(answer.summaries, summaryFrom)
    },

    async getWorkoutBenchmarks(groupId: number, userId: number) {
      const answer = await workouts.getWorkoutBenchmarks({ groupId, userId })
      return {
        benchmarks: gateway.records(answer.benchmarks, benchmarkEntryFrom),
        userWorkoutsCount: answer.userWorkoutsCount ?? 0,
      }
    },

    getWorkoutsByBenchmark: async (groupId: number, userId: number) =>
      gateway.records(
        (await workouts.getWorkoutsByBenchmark({ groupId, userId })).workouts,
        benchmarkWorkoutFrom,
      ),

    async listGroupBenchmarks(groupId: number) {
      const pages = await allPages((pageToken) => workouts.listGroupBenchmarks({ groupId, pageToken }))
      return pages
        .flatMap(({ users }) => users)
        .map(
          (message: UserBenchmarkMessage): UserBenchmark => ({
            uid: message.uid ?? 0,
            benchmarks: gateway.records(message.benchmarks, benchmarkEntryFrom),
          }),
        )
    },

    listWorkoutSpecs: async (groupId: number, ids: readonly number[]) =>
      gateway.records(
        (await workoutSpecs.listWorkoutSpecs({ groupId, ids: [...ids] })).workoutSpecs,
        workoutSpecFrom,
      ),

    /** The teams that a workout is shown in. */
    listGroupWorkouts: async (workoutId: number) =>
      (await groupWorkouts.listGroupWorkouts({ workoutId })).groupWorkouts.map(groupWorkoutFrom),

    getGroupWorkout: async (groupId: number, workoutId: number) =>
      groupWorkoutFrom(await groupWorkouts.getGroupWorkout({ groupId, workoutId })),

    /** The daily loads of one member of a team. */
    async listLoadManagements(groupId: number, uid: number, { start, end }: TimeSeriesRange) {
      const answer = await loadManagements.listLoadManagementEntries({
        groupId,
        start: timestampOf(start),
        end: timestampOf(end),
        userIds: [uid],
      })
      return gateway.records(answer.userEntries, loadManagementFrom)
    },
  }
}

/** A calendar day travels as its midnight in UTC, wherever the phone is. */
function dayOf(time: number) {
  const day = new Date(time)
  return timestampOf(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate()))
}

const wireTime = wireEnum<TimeSeriesFilter>({
  last7Days: ListWorkoutSummariesRequest_Time.LAST_7_DAYS,
  last30Days: ListWorkoutSummariesRequest_Time.LAST_30_DAYS,
  last90Days: ListWorkoutSummariesRequest_Time.LAST_90_DAYS,
  week: ListWorkoutSummariesRequest_Time.WEEK,
  month: ListWorkoutSummariesRequest_Time.MONTH,
  year: ListWorkoutSummariesRequest_Time.YEAR,
  allTime: ListWorkoutSummariesRequest_Time.ALL,
  campaign: ListWorkoutSummariesRequest_Time.CAMPAIGN,
})

const wireFilterUnit = wireEnum<BenchmarkFilterUnit>({
  meters: FilterUnit.METERS,
  miles: FilterUnit.MILES,
  yards: FilterUnit.YARDS,
  workingSeconds: FilterUnit.WORKING_SECONDS,
})

const wireEntryUnit = wireEnum<BenchmarkEntryUnit>({ pace: EntryUnit.PACE, watts: EntryUnit.WATTS })

const wireTrainingStatus = wireEnum<LoadManagementTrainingStatus>({
  losingFitness: LoadManagementEntry_TrainingStatus.LOSING_FITNESS,
  raceZone: LoadManagementEntry_TrainingStatus.RACE_ZONE,
  productive: LoadManagementEntry_TrainingStatus.PRODUCTIVE,
  dangerZone: LoadManagementEntry_TrainingStatus.DANGER_ZONE,
})

const benchmarkFrom = (message: BenchmarkEntryMessage | BenchmarkWorkoutMessage) => ({
  filterUnit: wireFilterUnit.need(message.filterUnit, 'benchmark unit'),
  unitFilterValue: message.unitFilterValue ?? 0,
  entryUnit: wireEntryUnit.need(message.entryUnit, 'benchmark result'),
})

const benchmarkEntryFrom = (message: BenchmarkEntryMessage): Complete<BenchmarkEntry> => ({
  ...benchmarkFrom(message),
  userBest: message.userBest,
  teamBest: message.teamBest,
  teamAverage: message.teamAverage,
  userWorkingSeconds: message.userWorkingSeconds,
  userMeters: message.userMeters,
  userTimestamp: timeFrom(message.userTimestamp),
  teamWorkingSeconds: message.teamWorkingSeconds,
  teamMeters: message.teamMeters,
})

const benchmarkWorkoutFrom = (message: BenchmarkWorkoutMessage): Complete<BenchmarkWorkout> => ({
  ...benchmarkFrom(message),
  userWorkout: message.userWorkout && workoutFrom(message.userWorkout),
  teamWorkout: message.teamWorkout && workoutFrom(message.teamWorkout),
})

const summaryFrom = (message: WorkoutSummaryMessage): Complete<WorkoutSummary> => ({
  uid: message.uid ?? 0,
  date: message.date ? fromCalendarDate(dateFrom(message.date)) : 0,
  distance: message.distance ?? 0,
  time: message.time ?? 0,
  count: message.count ?? 0,
  points: message.points ?? 0,
  campaignId: message.campaignId,
})

const loadManagementFrom = (message: LoadManagementEntry): Complete<LoadManagement> => ({
  uid: message.uid ?? 0,
  date: timeFrom(message.date) ?? 0,
  trainingLoad: message.trainingLoad ?? 0,
  acuteLoad: message.acuteLoad ?? 0,
  chronicLoad: message.chronicLoad ?? 0,
  acuteChronicRatio: message.acuteChronicRatio ?? 0,
  readinessPct: message.readinessPct ?? 0,
  trainingStatus: wireTrainingStatus.need(message.trainingStatus, 'training status'),
})

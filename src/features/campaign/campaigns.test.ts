import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { afterEach, expect, test } from 'vitest'
import { CampaignSchema } from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { setNow } from '../../lib/now'
import { day } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { CreateJournalResponse } from '../journal/journalsOperations'
import { LikeAction } from '../likes/likesOperations'
import { UpdateUserSquad } from '../memberships/membershipsOperations'
import { CreateSquad, DeleteSquad, UpdateSquad } from '../squads/squadsOperations'
import { GetSummaries } from '../summaries/summariesOperations'
import { emptyWorkoutInfo, type WorkoutInfo } from '../workouts/workoutInfo'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { campaignPeriod } from './campaign'
import {
  GetActiveAndAdjacentCampaigns,
  GetCampaignGlobalRank,
  GetCampaignShoutOuts,
  GetCampaignSquads,
  GetCampaignWorkoutsActivityCount,
  GetSquadLeaderboard,
  GetTopWorkoutActivity,
} from './campaignOperations'
import {
  selectCampaignLeaderboard,
  selectCampaignResults,
  selectCampaigns,
  selectSquadLeaderboard,
  selectSquadName,
  selectSquadsRanked,
  selectUserPoints,
} from './campaignSelectors'

const noon = new Date(2027, 4, 12, 12).getTime()

afterEach(() => setNow())

async function createChallenge() {
  setNow(noon)
  const { store, backend } = await createTestApp('CAPTAIN')
  const add = (id: number, start: number, end: number) =>
    backend.tables.campaigns.put(
      id,
      create(CampaignSchema, {
        id,
        name: `Challenge ${id}`,
        start: timestampFromMs(start),
        end: timestampFromMs(end),
        rules: {
          pointsPerMinute: { 'Rowing (machine)': 2 },
          points: { Lifting: 30 },
          max: { Lifting: 30 },
          checkInPoints: 10,
          likePoints: 2,
          likeDailyMax: 3,
          workoutReflectionPoints: 5,
        },
      }),
    )
  add(1, noon - 20 * day, noon - 10 * day)
  add(2, noon - 3 * day, noon + 7 * day)
  add(3, noon + 20 * day, noon + 30 * day)
  await store.dispatch(GetActiveAndAdjacentCampaigns({ groupId: 1 })).unwrap()
  await settled(store)

  const me = store.getState().auth.userId ?? 0
  const log = async (info: Partial<WorkoutInfo>) => {
    const filled: WorkoutInfo = {
      ...emptyWorkoutInfo,
      activity: 'rowingMachine',
      workoutType: 'singleTime',
      workingSeconds: 1800,
      groups: [1],
      tags: { 1: [me] },
      ...info,
    }
    const { workout } = await store
      .dispatch(CreateWorkout({ info: filled, idempotencyKey: crypto.randomUUID() }))
      .unwrap()
    await settled(store)
    return { workout, info: { ...filled, id: workout.id } }
  }
  const points = () => selectUserPoints(store.getState(), 2, me)
  return { store, backend, me, log, points }
}

test('workouts and check-ins earn points in the running challenge, and changes count at once', async () => {
  const { store, me, log, points } = await createChallenge()
  const { active, previous, upcoming } = selectCampaigns(store.getState())
  expect([previous?.id, active?.id, upcoming?.id]).toEqual([1, 2, 3])
  if (!active) return
  await store.dispatch(GetSummaries(campaignPeriod(active)))
  const leaderboard = () => selectCampaignLeaderboard(store.getState(), active)
  expect(leaderboard()).toEqual([])

  const { workout, info } = await log({ notes: 'Into the wind.' })
  expect(workout).toMatchObject({ campaignId: 2, points: 65 })
  await log({ activity: 'lifting' })
  const { workout: second } = await log({ activity: 'lifting' })
  expect(second.points).toBe(0)
  const { workout: old } = await log({ timestamp: noon - 5 * day })
  expect([old.campaignId, old.points]).toEqual([undefined, 0])
  expect(points()).toEqual({ workoutPoints: 95, socialPoints: 0, checkinPoints: 0 })

  const longer = { ...info, workingSeconds: 600 }
  await store.dispatch(UpdateWorkout({ before: workout, info: longer })).unwrap()
  await settled(store)
  expect(points()?.workoutPoints).toBe(55)
  await store.dispatch(DeleteWorkout({ workoutId: workout.id })).unwrap()
  await settled(store)
  expect(points()?.workoutPoints).toBe(30)

  for (const questionId of [1, 2])
    await store.dispatch(CreateJournalResponse({ questionId, response: 1 })).unwrap()
  await waitFor(() => expect(points()?.checkinPoints).toBe(10))
  await settled(store)
  expect(leaderboard()).toMatchObject([{ rank: 1, points: 40, workoutsCount: 2 }])
  await store.dispatch(GetCampaignSquads({ campaignId: active.id })).unwrap()
  expect(selectSquadName(store.getState(), active.id, me)).toBe('No Squad')
})

test('likes earn points up to what a day allows', async () => {
  const { store, backend, log, points } = await createChallenge()
  for (const effort of [1, 2, 3]) await log({ effort })
  const earned = []
  for (const { id = 0 } of backend.tables.announcements.all()) {
    const like = await store.dispatch(LikeAction({ id, type: 'announcement', like: true })).unwrap()
    earned.push(like?.points)
  }
  expect(earned).toEqual([2, 1, undefined])
  await waitFor(() => expect(points()?.socialPoints).toBe(3))
})

test('squads compete with what their members earn', async () => {
  const { store, me, log } = await createChallenge()
  const state = store.getState
  const addSquad = (name: string) =>
    store.dispatch(CreateSquad({ groupId: 1, name, color: 'FFFFFF' })).unwrap()
  const [novices, masters] = [await addSquad('Novices'), await addSquad('Masters')]
  await store.dispatch(UpdateUserSquad({ userId: me, targetSquadId: masters.id })).unwrap()
  await log({ meters: 6000, timestamp: noon - 3 * day })
  await log({ meters: 6000 })
  const board = () =>
    selectSquadsRanked(state(), 2)?.map(({ squad, rank, points }) => [squad.name, rank, points])
  expect(board()).toEqual([
    ['Masters', 1, 120],
    ['Novices', 2, 0],
  ])
  const weeks = selectCampaignResults(state(), 2).squadsPoints?.filter(
    ({ squadId }) => squadId === masters.id,
  )
  expect(weeks).toMatchObject([{ points: 60 }, { points: 120, activeTime: 3600, distance: 12_000 }])

  await store.dispatch(GetSquadLeaderboard({ campaignId: 2, squadId: masters.id })).unwrap()
  expect(selectSquadLeaderboard(state(), 2, masters.id, 'points')).toMatchObject({
    members: [{ userId: me, rank: 1, points: 120 }],
    totalPoints: 120,
  })

  await store.dispatch(UpdateSquad({ before: masters, info: { name: 'Seniors' } })).unwrap()
  await store.dispatch(DeleteSquad({ squadId: novices.id })).unwrap()
  expect(board()).toEqual([['Seniors', 1, 120]])
})

test('a finished challenge keeps its results, and tells who stood out', async () => {
  const { store, backend, me, log } = await createChallenge()
  await log({ effort: 8 })
  await log({ activity: 'lifting', effort: 6 })
  backend.add('Ben')
  setNow(noon + 8 * day)
  await log({ timestamp: noon })
  await store.dispatch(GetActiveAndAdjacentCampaigns({ groupId: 1 })).unwrap()
  expect(selectCampaigns(store.getState())).toMatchObject({ active: undefined, previous: { id: 2 } })

  await store.dispatch(GetCampaignGlobalRank()).unwrap()
  await store.dispatch(GetCampaignShoutOuts()).unwrap()
  await store.dispatch(GetCampaignWorkoutsActivityCount()).unwrap()
  await store.dispatch(GetTopWorkoutActivity()).unwrap()
  expect(selectCampaignResults(store.getState(), 2)).toMatchObject({
    globalRank: [
      { type: 'group', id: 1, rank: 1, count: 1, points: 90 },
      { type: 'user', id: me, rank: 1, count: 1, points: 90 },
    ],
    shoutOuts: [{ type: 'averageEffort', userId: me, value: 7 }],
    activitiesCount: [
      { activity: 'lifting', count: 1 },
      { activity: 'rowingMachine', count: 1 },
    ],
    topActivity: { count: 1, percentOfTotal: 50 },
  })
})

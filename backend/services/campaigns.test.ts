import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import { CampaignSchema, Campaigns } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Group_Sport, GroupSchema } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { JournalResponses } from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Likes } from '../../protocol/gen/halvex/app/v3/likes_pb'
import {
  Membership_ReasonInactive,
  Membership_Type,
  MembershipRole,
  Memberships,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { ListWorkoutSummariesRequest_Time, Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { setNow } from '../../src/lib/now'
import { day, hour } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { createBackend } from '../backend'
import { endMembership, startMembership } from '../joining'
import { keyOf } from './campaignPoints'

const noon = new Date(2027, 4, 12, 12).getTime()
const [rowers, runners] = [1, 2]
const [race, relay] = [1, 2]

afterEach(() => setNow())

/** Rowers and runners, each in the middle of a challenge of their own. Ann coaches the rowers, and runs too. */
async function createChallenges() {
  setNow(noon)
  const backend = await createTestBackend()
  const { tables, transport } = backend
  for (const [id, sport] of [
    [race, Group_Sport.ROWING],
    [relay, Group_Sport.RUNNING],
  ] as const) {
    tables.groups.put(id, create(GroupSchema, { ...tables.groups.get(id), id, sport, isActive: true }))
    const [start, end] = [-7, 7].map((days) => timestampFromMs(noon + days * day))
    const rules = {
      points: { 'Rowing (machine)': 60, Lifting: 30 },
      max: { Lifting: 30 },
      checkInPoints: 10,
      likePoints: 2,
      likeDailyMax: 4,
    }
    tables.campaigns.put(id, create(CampaignSchema, { id, sport, start, end, rules }))
  }
  const add = (name: string, role?: 'COACH') => {
    const { uid, firebaseUid } = backend.add(name, role)
    return {
      uid,
      // Their token lasts an hour.
      get as() {
        return { headers: { authorization: `Bearer ${backend.tokens.sign({ sub: firebaseUid })}` } }
      },
    }
  }
  const [ann, ben] = [add('Ann', 'COACH'), add('Ben')]
  const runner = { parentId: runners, type: Membership_Type.GROUP, role: MembershipRole.ATHLETE }
  startMembership(tables, { ...runner, uid: ann.uid })

  const workouts = createClient(Workouts, transport)
  const log = (by: typeof ann, groupId?: number, activity = Workout_Activity.ROWING_MACHINE) =>
    workouts.createWorkout(
      {
        uid: by.uid,
        sharedWith: [by.uid],
        groupIds: groupId ? [groupId] : [],
        activity,
        workoutType: Workout_Type.SINGLE_TIME,
        workingSeconds: 1800,
        timestamp: timestampFromMs(noon),
      },
      by.as,
    )
  const pointsIn = async (id: number, { uid, as }: typeof ann) => {
    const { points } = await createClient(Campaigns, transport).getUserPoints({ id, uid }, as)
    return [points?.workoutPoints, points?.checkinPoints, points?.socialPoints]
  }
  return { backend, add, ann, ben, workouts, log, pointsIn, transport }
}

test('what somebody does counts in the challenge of the team in which they do it', async () => {
  const { backend, transport, ann, ben, log, pointsIn } = await createChallenges()
  expect(await log(ann, runners)).toMatchObject({ campaignId: relay, points: 60 })
  expect(await pointsIn(race, ann)).toEqual([0, 0, 0])
  await log(ben, rowers)
  const [, post] = backend.tables.announcements.all()
  const like = await createClient(Likes, transport).createLike({ parentId: post?.id }, ann.as)
  expect(like.points).toBe(2)
  expect(await pointsIn(relay, ann)).toEqual([60, 0, 0])
  expect(await pointsIn(race, ann)).toEqual([0, 0, 2])
  // The runners have none for whoever rows alone. A coach who took part counts like on the podium.
  expect(
    (await createClient(Campaigns, transport).globalRank({ campaignId: race, userId: ben.uid }, ben.as))
      .results,
  ).toMatchObject([
    { id: rowers, rank: 1, count: 1, points: 62 },
    { id: ben.uid, rank: 1, count: 2, points: 60 },
  ])

  // Whoever leaves a team keeps what they have earned in it.
  setNow(noon + hour)
  const runner = backend.tables.memberships.by('uid', ann.uid).find(({ parentId }) => parentId === runners)
  if (runner) endMembership(backend, runner, Membership_ReasonInactive.LEFT)
  await log(ann, rowers)
  expect([await pointsIn(relay, ann), await pointsIn(race, ann)]).toEqual([
    [60, 0, 0],
    [60, 0, 2],
  ])
})

test('what a team isn’t shown stands in none of its figures, only on one’s own page', async () => {
  const { ann, ben, workouts, log, pointsIn } = await createChallenges()
  const { id } = await log(ben, rowers)
  await log(ben)
  await log(ann, runners)
  const countsFor = async ({ as }: typeof ann, userId?: number) => {
    const { summaries } = await workouts.listWorkoutSummaries({ groupId: rowers, userId }, as)
    return summaries.map(({ uid, count }) => [uid, count])
  }
  expect(await countsFor(ann)).toEqual([[ben.uid, 1]])
  expect(await countsFor(ann, ben.uid)).toEqual([[ben.uid, 1]])
  expect(await countsFor(ben, ben.uid)).toEqual([[ben.uid, 2]])
  expect(await pointsIn(race, ben)).toEqual([60, 0, 0])

  await workouts.updateWorkout(
    { id, removeGroups: [rowers], updateMask: { paths: ['removeGroups'] } },
    ben.as,
  )
  expect(await countsFor(ann)).toEqual([])
  expect(await pointsIn(race, ben)).toEqual([0, 0, 0])
  expect((await workouts.getWorkout({ id }, ben.as)).points).toBeUndefined()
})

test('whoever joins a second team of the same challenge brings along no points from the first', async () => {
  const { backend, ann, ben, workouts, log, pointsIn } = await createChallenges()
  const { tables } = backend
  await log(ben, rowers)
  const club = 3
  tables.groups.put(club, create(GroupSchema, { ...tables.groups.get(rowers), id: club }))
  setNow(noon + day)
  for (const { uid } of [ann, ben])
    startMembership(tables, {
      uid,
      parentId: club,
      type: Membership_Type.GROUP,
      role: MembershipRole.ATHLETE,
    })
  const board = async (groupId: number, userId?: number) => {
    const campaign = { campaignId: race, time: ListWorkoutSummariesRequest_Time.CAMPAIGN }
    const { summaries } = await workouts.listWorkoutSummaries({ ...campaign, groupId, userId }, ben.as)
    return summaries.map(({ uid, points, count }) => [uid, points, count])
  }
  expect(await board(club)).toEqual([])
  await log(ben, club)
  expect([await board(club), await board(rowers)]).toEqual([[[ben.uid, 60, 1]], [[ben.uid, 60, 1]]])
  expect(await board(club, ben.uid)).toEqual([[ben.uid, 120, 2]])
  expect(await pointsIn(race, ben)).toEqual([120, 0, 0])
})

test('what is taken back earns nothing, and what it stood in the way of does', async () => {
  const { backend, transport, ann, ben, workouts, log, pointsIn } = await createChallenges()
  const first = await log(ben, rowers, Workout_Activity.LIFTING)
  const second = await log(ben, rowers, Workout_Activity.LIFTING)
  expect([first.points, second.points]).toEqual([30, 0])
  await workouts.deleteWorkout({ id: first.id }, ben.as)
  expect(await workouts.getWorkout({ id: second.id }, ben.as)).toMatchObject({ points: 30 })

  const responses = createClient(JournalResponses, transport)
  const checkIn = (response: number) =>
    responses.createJournalResponse(
      { groupId: rowers, questionId: 1, response, timezone: 'Asia/Tokyo' },
      ben.as,
    )
  const { id, points } = await checkIn(1)
  expect(points).toBe(10)
  // Another response on the same day replaces it, and earns nothing more.
  expect(await checkIn(0.5)).toEqual(expect.objectContaining({ id, response: 0.5 }))
  const [post] = backend.tables.announcements.all()
  await createClient(Likes, transport).createLike({ parentId: post?.id }, ben.as)
  expect(await pointsIn(race, ben)).toEqual([30, 10, 2])

  await responses.deleteJournalResponse({ id }, ben.as)
  await workouts.deleteWorkout({ id: second.id }, ann.as)
  expect(await pointsIn(race, ben)).toEqual([0, 0, 0])
})

test('a finished challenge stays as it was at its end', async () => {
  const { backend, transport, add, ann, ben, workouts, log, pointsIn } = await createChallenges()
  const { tables } = backend
  const squads = createClient(Squads, transport)
  const memberships = createClient(Memberships, transport)
  const create = async (name: string) => (await squads.createSquad({ groupId: rowers, name }, ann.as)).id
  const [varsity, masters] = [await create('Varsity'), await create('Masters')]
  const join = (squadId: number | undefined, userId: number) =>
    memberships.createSquadMembership({ squadId, userId }, ann.as)
  await join(varsity, ben.uid)
  // One that was made for another challenge.
  await squads.createSquad({ groupId: rowers, name: 'Sprinters', campaignId: relay }, ann.as)
  const { id } = await log(ben, rowers)
  await log(ann, rowers, Workout_Activity.LIFTING)

  const campaigns = createClient(Campaigns, transport)
  const results = async () => {
    const campaign = { campaignId: race, groupId: rowers }
    const { points } = await campaigns.getSquadsPoints(campaign, ann.as)
    const { summaries } = await workouts.listWorkoutSummaries(
      { ...campaign, time: ListWorkoutSummariesRequest_Time.CAMPAIGN },
      ann.as,
    )
    return {
      squads: (await squads.listSquads(campaign, ann.as)).squads.map(({ name }) => name),
      standings: [...new Map(points.map((one) => [one.squadId, one.points]))],
      leaders: (await campaigns.getSquadLeaderboard({ ...campaign, squadId: varsity }, ann.as)).stats,
      people: summaries.map((one) => [one.uid, one.points, one.count]),
      own: await pointsIn(race, ann),
    }
  }
  setNow(noon + 7 * day)
  const atTheEnd = await results()
  expect(atTheEnd).toMatchObject({
    squads: ['Varsity', 'Masters'],
    standings: [
      [varsity, 60],
      [masters, 0],
    ],
    people: [
      [ann.uid, 30, 1],
      [ben.uid, 60, 1],
    ],
  })

  setNow(noon + 8 * day)
  await squads.deleteSquad({ id: varsity }, ann.as)
  await join(masters, ben.uid)
  await join(await create('Novices'), add('Cem').uid)
  await workouts.deleteWorkout({ id }, ben.as)
  const [member] = tables.memberships.by('uid', ben.uid)
  await memberships.endMembership({ id: member?.id }, ann.as)
  expect(await results()).toEqual(atTheEnd)
  expect((await squads.listSquads({ groupId: rowers }, ann.as)).squads.map(({ name }) => name)).toEqual([
    'Masters',
    'Novices',
  ])
})

test('a day that has begun where somebody is counts for their squad, and not for the day before', async () => {
  const { ann, ben, workouts, transport } = await createChallenges()
  const { id: squadId } = await createClient(Squads, transport).createSquad(
    { groupId: rowers, name: 'Varsity' },
    ann.as,
  )
  await createClient(Memberships, transport).createSquadMembership({ squadId, userId: ben.uid }, ann.as)
  // A Sunday here, and Monday morning in Sydney.
  setNow(new Date(2027, 4, 16, 18).getTime())
  await createClient(JournalResponses, transport).createJournalResponse(
    { groupId: rowers, questionId: 1, response: 1, timezone: 'Australia/Sydney' },
    ben.as,
  )
  const campaign = { campaignId: race, groupId: rowers }
  const { points } = await createClient(Campaigns, transport).getSquadsPoints(campaign, ben.as)
  expect(points.at(-1)?.points).toBe(10)
  const board = async (until: string) => {
    const { summaries } = await workouts.listWorkoutSummaries(
      {
        ...campaign,
        time: ListWorkoutSummariesRequest_Time.CAMPAIGN,
        endTime: timestampFromMs(Date.parse(until)),
      },
      ben.as,
    )
    return summaries.map((one) => one.points)
  }
  expect([await board('2027-05-16'), await board('2027-05-19')]).toEqual([[], [10]])
})

test('challenges of older data, whose days were never kept, have their points after the next start', async () => {
  const { backend, ann, log, pointsIn } = await createChallenges()
  await log(ann, rowers)
  setNow(noon + 8 * day)
  const { participations } = backend.tables
  for (const counted of participations.all()) participations.delete(keyOf(counted))
  backend.data.values('kept').delete('participations')
  createBackend(backend.data)
  expect(await pointsIn(race, ann)).toEqual([60, 0, 0])
})

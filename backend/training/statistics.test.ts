import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { CampaignSchema } from '../../protocol/gen/halvex/app/v3/campaigns_pb'
import { GroupWorkoutSchema, WorkoutSchema } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { ListWorkoutSummariesRequest_Time, Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { createTestBackend } from '../../src/testing/backend'
import { keyOf, nothing, totalOf } from '../services/campaignPoints'

const at = (date: string) => timestampFromMs(Date.parse(date))

test('training adds up by day, month or member, with the points of the campaign that is asked for', async () => {
  const { tables, transport, add } = await createTestBackend()
  const [ann, ben] = [add('Ann'), add('Ben')]
  const campaignId = 1
  tables.campaigns.put(
    campaignId,
    create(CampaignSchema, { id: campaignId, start: at('2025-01-25'), end: at('2025-02-20') }),
  )
  for (const [uid, date, meters] of [
    [ann.uid, '2025-01-30', 1000],
    [ann.uid, '2025-02-01', 2000],
    [ann.uid, '2025-02-03', 4000],
    [ben.uid, '2025-02-01', 8000],
  ] as const) {
    const id = tables.workouts.nextId()
    // Points that were earned elsewhere.
    tables.workouts.put(
      id,
      create(WorkoutSchema, { id, uid, meters, timestamp: at(date), timezone: 'UTC', points: 5 }),
    )
    tables.groupWorkouts.put(id, create(GroupWorkoutSchema, { id, uid, workoutId: id, groupId: 1 }))
  }
  for (const [{ uid }, ...earned] of [
    [ann, ['2025-01-31', 10], ['2025-02-01', 20], ['2025-02-02', 0], ['2025-02-04', 40]],
    [ben, ['2025-02-04', 80]],
  ] as const) {
    const days = earned.map(([date, checkinPoints]) => ({ ...nothing, uid, date, checkinPoints }))
    tables.participations.put(keyOf({ campaignId, uid }), { campaignId, uid, days, total: totalOf(days) })
  }

  const { WEEK, YEAR } = ListWorkoutSummariesRequest_Time
  const headers = { authorization: `Bearer ${ann.token}` }
  async function summariesOf(
    asked: { userId?: number; campaignId?: number; time: number },
    from?: string,
    until = '2025-02-03',
  ) {
    const period = from && { startTime: at(from), endTime: at(until) }
    const { summaries } = await createClient(Workouts, transport).listWorkoutSummaries(
      { groupId: 1, ...asked, ...period },
      { headers },
    )
    return summaries.map(({ uid, date, distance, count, points }) =>
      [uid === ann.uid ? 'Ann' : 'Ben', `${date?.month}/${date?.day}`, distance, count, points].join(' '),
    )
  }
  const own = { userId: ann.uid, time: WEEK }
  expect(await summariesOf(own, '2025-01-31')).toEqual(['Ann 2/3 4000 1 5', 'Ann 2/1 2000 1 5'])
  expect(await summariesOf(own, '2025-01-31', '2025-02-01')).toEqual(['Ann 2/1 2000 1 5'])
  expect(await summariesOf({ ...own, campaignId }, '2025-01-31')).toEqual([
    'Ann 2/3 4000 1 0',
    'Ann 2/1 2000 1 20',
    'Ann 1/31 0 0 10',
  ])
  expect(await summariesOf({ ...own, time: YEAR, campaignId })).toEqual([
    'Ann 2/1 6000 2 60',
    'Ann 1/1 1000 1 10',
  ])
  expect(await summariesOf({ time: WEEK, campaignId })).toEqual(['Ann 2/3 7000 3 70', 'Ben 2/1 8000 1 80'])
  expect(await summariesOf({ time: WEEK }, '2025-02-02')).toEqual(['Ann 2/3 4000 1 5'])
})

// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { act, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { CampaignSchema } from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Workout_Activity, Workout_Type } from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../../protocol/gen/halvex/app/v3/workouts_pb'
import { setNow } from '../../lib/now'
import { Page, route } from '../../navigation'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import FeedPage from './FeedPage'

afterEach(() => setNow())

const at = (day: number, hour: number) => new Date(2027, 2, day, hour).getTime()
const [friday, monday] = [at(5, 7), at(8, 7)]

test('an app that stays open from Friday to Monday shows that day’s points, week, streak and dates', async () => {
  Element.prototype.animate = vi.fn()
  setNow(friday)
  const app = await createTestApp('ATHLETE')
  const { store, backend, pages } = app
  const ann = store.getState().auth.userId ?? 0
  const ben = backend.add('Ben')
  backend.tables.campaigns.put(
    1,
    create(CampaignSchema, {
      id: 1,
      name: 'River Race',
      start: timestampFromMs(at(1, 0)),
      end: timestampFromMs(at(30, 0)),
      rules: {
        pointsPerMinute: { 'Rowing (on water)': 2 },
        checkInPoints: 1,
        likePoints: 1,
        commentPoints: 1,
      },
    }),
  )
  /** A teammate logs an hour on the water for both. */
  const row = (time: number) =>
    createClient(Workouts, backend.transport).createWorkout(
      {
        uid: ben.uid,
        sharedWith: [ben.uid, ann],
        groupIds: [1],
        activity: Workout_Activity.ROWING_ON_WATER,
        workoutType: Workout_Type.SINGLE_TIME,
        workingSeconds: 3600,
        timestamp: timestampFromMs(time),
      },
      { headers: { authorization: `Bearer ${backend.tokens.sign({ sub: ben.firebaseUid })}` } },
    )
  await row(at(4, 7))
  await row(friday)

  const feed = route('FeedRoute')
  pages.add([new Page(feed, async () => ({ default: FeedPage }))])
  const navigation = await drawApp(app)
  act(() => void navigation.push(feed))
  await screen.findByText('Total Points')
  await act(() => settled(store))
  expect(document.body.textContent).toMatch(
    /240Total Points\+240 this week.*2Current Streak.*Friday: done.*Today at.*Yesterday at/,
  )

  setNow(monday)
  await row(monday)
  await act(async () => document.dispatchEvent(new Event('visibilitychange')))
  await act(() => settled(store))
  expect(document.body.textContent).toMatch(
    /360Total Points\+120 this week.*1Current Streak.*Monday: done.*Friday: open.*Today at.*Mar 5 at.*Mar 4 at/,
  )
})

import { afterEach, expect, test, vi } from 'vitest'
import { dateIn } from '../../lib/dateIn'
import { now, setNow } from '../../lib/now'
import { createTestApp, settled } from '../../testing/app'
import { ListStreaks } from '../streaks/streaksOperations'
import { currentRange } from '../timeSeries/timeSeries'
import { journalRows } from './checkInRows'
import {
  AnswerJournalQuestion,
  ListJournalQuestions,
  ListJournalResponses,
  ListRecentJournalResponses,
  ListUnansweredQuestions,
} from './journalsOperations'
import { selectLoadedCheckIns, selectPicked, selectWellness } from './journalsSelectors'

afterEach(() => {
  setNow()
  vi.unstubAllEnvs()
})

const [mood, sleep] = [1, 2]

/** Where somebody is, what the clock shows there, how many questions are open then, and what they pick. */
type Stop = readonly [timezone: string, time: string, open: number, response: number]

test.each<[string, readonly Stop[]]>([
  [
    'west, and opens the check-in again on the same day',
    [
      ['Asia/Tokyo', '2027-03-03T07:00+09:00', 5, 1],
      ['Asia/Tokyo', '2027-03-04T07:00+09:00', 5, 0.75],
      ['Europe/Berlin', '2027-03-04T18:00+01:00', 3, 0],
      ['Europe/Berlin', '2027-03-05T08:00+01:00', 5, 0.5],
    ],
  ],
  [
    'east, into the next day',
    [
      ['America/Los_Angeles', '2027-03-03T20:00-08:00', 5, 1],
      ['America/Los_Angeles', '2027-03-04T20:00-08:00', 5, 0],
      ['Europe/Berlin', '2027-03-05T18:00+01:00', 5, 0.5],
    ],
  ],
  [
    'west over the date line, on a day that ends before it has begun',
    [
      ['America/Los_Angeles', '2027-03-03T08:00-08:00', 5, 1],
      ['America/Los_Angeles', '2027-03-04T08:00-08:00', 5, 0],
      ['Pacific/Auckland', '2027-03-06T09:00+13:00', 5, 0.5],
    ],
  ],
])('whoever flies %s, keeps every day, and their coach sees each', async (_, stops) => {
  const { store, backend, identity } = await createTestApp('COACH')
  const ben = backend.add('Ben')
  const { getState, dispatch } = store
  let before: number | undefined
  for (const [timezone, time, open, response] of stops) {
    vi.stubEnv('TZ', timezone)
    setNow(Date.parse(time))
    identity.become(ben.firebaseUid)
    await settled(store)
    await dispatch(ListUnansweredQuestions())
    await dispatch(ListRecentJournalResponses())
    expect(getState().journal.unansweredQuestions).toHaveLength(open)
    // What was picked this morning still is, wherever that was.
    expect(selectPicked(getState(), sleep)).toBe(open === 5 ? undefined : before)
    if (open === 5) await dispatch(AnswerJournalQuestion({ questionId: sleep, response })).unwrap()
    await dispatch(AnswerJournalQuestion({ questionId: mood, response })).unwrap()
    before = response
  }
  await dispatch(ListStreaks())
  const picked = new Map(stops.map(([, time, , response]) => [time.slice(0, 10), response]))
  const [start, , end] = [...picked.keys()]
  expect(getState().streaks.overallStreaks).toEqual([{ start, end, count: 3 }])

  vi.stubEnv('TZ', 'Pacific/Auckland')
  identity.become('identity of Ann')
  await settled(store)
  await dispatch(ListJournalQuestions())
  const period = { range: currentRange('last30Days', now()) }
  await dispatch(ListJournalResponses(period)).unwrap()
  const seen = journalRows(
    selectLoadedCheckIns(getState(), period)?.checkIns ?? [],
    getState().journal.questions,
  )
  expect(seen.map(({ date, mood }) => [date, mood?.value])).toEqual([...picked])
  // Beside what Ben did on the way stands how he felt on that day.
  const felt = selectWellness(getState())
  expect(
    stops.map(([timezone, time]) => felt(ben.uid, dateIn(timezone, Date.parse(time))).mood?.value),
  ).toEqual(stops.map(([, time]) => picked.get(time.slice(0, 10))))
})

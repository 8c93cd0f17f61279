import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { expect, test, vi } from 'vitest'
import { startMembership } from '../../../backend/joining'
import { CampaignSchema } from '../../../protocol/gen/halvex/app/v3/campaigns_pb'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { toCalendarDate } from '../../lib/dates'
import { now, setNow } from '../../lib/now'
import { day, hour } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { CreateGroup } from '../groups/groupsOperations'
import { currentRange } from '../timeSeries/timeSeries'
import {
  AnswerJournalQuestion,
  BatchCreateResponses,
  CreateJournalResponse,
  ListJournalQuestions,
  ListJournalResponses,
  ListRecentJournalResponses,
  ListUnansweredQuestions,
  leavePeriod,
  ShowPeriod,
} from './journalsOperations'
import { selectLoadedCheckIns, selectPicked, selectWellness } from './journalsSelectors'

const [mood, sleep, win] = [1, 2, 3]
const period = { range: currentRange('last30Days', now()) }

test('what is picked today can be changed and taken back, and is there again after a reload', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const picked = () => selectPicked(store.getState(), mood)
  const pick = (response?: number) => store.dispatch(AnswerJournalQuestion({ questionId: mood, response }))
  await pick(0.75)
  const changed = pick(0.5)
  expect(picked()).toBe(0.5)
  await changed
  expect(backend.tables.journalResponses.all().map(({ response }) => response)).toEqual([0.5])

  await store.dispatch(ListRecentJournalResponses())
  expect(picked()).toBe(0.5)
  await store.dispatch(ListUnansweredQuestions())
  expect(store.getState().journal.unansweredQuestions).not.toContain(mood)

  const takenBack = pick()
  expect(picked()).toBeUndefined()
  await takenBack
  expect(backend.tables.journalResponses.all()).toEqual([])
  await settled(store)
})

test('a check-in that is corrected with another team selected stays with the coaches who have it', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const pick = (response: number) => store.dispatch(AnswerJournalQuestion({ questionId: mood, response }))
  await pick(0.75)
  await store.dispatch(CreateGroup({ name: 'Runners' })).unwrap()
  await pick(0.5)
  expect(backend.tables.journalResponses.all()).toMatchObject([{ response: 0.5, groupId: 1 }])
  await settled(store)
})

test('a choice that isn’t kept doesn’t look as if it were, and leaves the earlier one', async () => {
  const { store, backend, failures } = await createTestApp('ATHLETE')
  const pick = (response: number) => store.dispatch(AnswerJournalQuestion({ questionId: mood, response }))
  await pick(0.6)
  expect(selectPicked(store.getState(), mood)).toBeUndefined()
  expect(failures).toEqual([{ message: 'Please pick one of the answers.', code: 'invalidArgument' }])

  await pick(1)
  await pick(0.6)
  expect(selectPicked(store.getState(), mood)).toBe(1)
  expect(backend.tables.journalResponses.all()).toMatchObject([{ response: 1 }])
})

test('the end of a check-in says no to the wins that are still open, once', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  await store.dispatch(ListJournalQuestions())
  await store.dispatch(AnswerJournalQuestion({ questionId: 3, response: 1 }))
  await store.dispatch(BatchCreateResponses({ questionIds: [3, 4, 5] })).unwrap()
  await store.dispatch(BatchCreateResponses({ questionIds: [3, 4, 5] })).unwrap()
  const kept = backend.tables.journalResponses.all()
  expect(kept.map(({ questionId, response }) => [questionId, response])).toEqual([
    [3, 1],
    [4, 0],
    [5, 0],
  ])
})

test('coaches see how their team feels, and nobody else does', async () => {
  const { store, backend, identity } = await createTestApp('COACH')
  const people = { Ben: backend.add('Ben', 'ATHLETE'), Cleo: backend.add('Cleo', 'CAPTAIN') }
  const become = async (firebaseUid: string) => {
    identity.become(firebaseUid)
    await settled(store)
    await store.dispatch(ListJournalQuestions())
  }
  await become(people.Ben.firebaseUid)
  await store.dispatch(CreateJournalResponse({ questionId: mood, response: 0 }))
  await store.dispatch(CreateJournalResponse({ questionId: sleep, response: 0.25 }))

  const ofBen = { ...period, userId: people.Ben.uid }
  const seen = async () => {
    for (const asked of [period, ofBen]) await store.dispatch(ListJournalResponses(asked)).unwrap()
    const { mood, sleep } = selectWellness(store.getState())(people.Ben.uid, toCalendarDate(now()))
    const loaded = [period, ofBen].map(
      (asked) => selectLoadedCheckIns(store.getState(), asked)?.checkIns.length,
    )
    return [...loaded, mood?.title, sleep?.title]
  }
  await become(people.Cleo.firebaseUid)
  expect(await seen()).toEqual([0, 0, undefined, undefined])
  await become('identity of Ann')
  expect(await seen()).toEqual([2, 2, 'Awful', 'Bad'])

  // Check-ins in one team aren’t for the coaches of another.
  const { id: groupId } = await store.dispatch(CreateGroup({ name: 'Runners' })).unwrap()
  startMembership(backend.tables, {
    uid: people.Ben.uid,
    parentId: groupId,
    type: Membership_Type.GROUP,
    role: MembershipRole.ATHLETE,
  })
  await settled(store)
  expect((await seen()).slice(0, 2)).toEqual([0, 0])
})

test('of a team its wins come by themselves, and its check-ins go when no page shows them any more', async () => {
  const { store, services } = await createTestApp('COACH')
  await store.dispatch(CreateJournalResponse({ questionId: mood, response: 1 }))
  await store.dispatch(CreateJournalResponse({ questionId: win, response: 1 }))
  const wins = { ...period, areWins: true }
  const loaded = () =>
    [period, wins].map((each) =>
      selectLoadedCheckIns(store.getState(), each)?.checkIns.map(({ questionId }) => questionId),
    )
  for (const each of [period, wins]) await store.dispatch(ListJournalResponses(each)).unwrap()
  expect(loaded()).toEqual([[mood], [win]])
  await store.dispatch(AnswerJournalQuestion({ questionId: win, response: 0 }))
  expect(loaded()).toEqual([[mood], [win]])

  const { range } = period
  store.dispatch(ShowPeriod(range))
  store.dispatch(ShowPeriod(range))
  store.dispatch(leavePeriod(range))
  expect(loaded()).toEqual([[mood], [win]])
  const late = store.dispatch(ListJournalResponses(period))
  store.dispatch(leavePeriod(range))
  await late
  expect(loaded()).toEqual([undefined, undefined])

  // Those of a large team come in parts, of which no more are asked for then.
  vi.spyOn(services.journal, 'listJournalResponsesSummary').mockImplementation(async (_, onPage) => {
    store.dispatch(leavePeriod(range))
    expect(onPage([])).toBe(false)
    return []
  })
  await store.dispatch(ListJournalResponses(period)).unwrap()
  expect(loaded()).toEqual([undefined, undefined])
})

test('yesterday’s check-in leaves today’s questions open, and stays', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const noon = new Date(2027, 0, 31, 12).getTime()
  setNow(noon)
  await store.dispatch(AnswerJournalQuestion({ questionId: mood, response: 1 }))
  expect(selectPicked(store.getState(), mood)).toBe(1)
  setNow(noon + day)
  expect(selectPicked(store.getState(), mood)).toBeUndefined()
  await store.dispatch(ListUnansweredQuestions())
  expect(store.getState().journal.unansweredQuestions).toContain(mood)
  setNow(noon + 20 * hour)
  const own = { range: currentRange('last7Days', now()), userId: 1 }
  await store.dispatch(ListJournalResponses(own)).unwrap()
  await store.dispatch(AnswerJournalQuestion({ questionId: mood, response: 0.5 }))
  const charted = selectLoadedCheckIns(store.getState(), own)?.checkIns
  for (const responses of [backend.tables.journalResponses.all(), charted])
    expect(responses?.map(({ response }) => response)).toEqual([1, 0.5])
  setNow()
})

test('while a campaign runs, the first choice of a day earns points', async () => {
  const { store, backend } = await createTestApp('ATHLETE')
  const [start, end] = [-1, 1].map((days) => timestampFromMs(now() + days * day))
  backend.tables.campaigns.put(1, create(CampaignSchema, { id: 1, start, end, rules: { checkInPoints: 10 } }))
  const pick = (questionId: number) =>
    store.dispatch(AnswerJournalQuestion({ questionId, response: 1 })).unwrap()
  expect([(await pick(mood))?.points, (await pick(sleep))?.points]).toEqual([10, undefined])
})

import { createAction } from '@reduxjs/toolkit'
import { toCalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import { TaskQueue } from '../../lib/taskQueue'
import { load, operation, quietly } from '../../store/operation'
import { selectedTeam } from '../groups/groupsSelectors'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import { signedIn } from '../users/usersOperations'
import type { CheckInsOrder } from './checkInRows'
import { type CheckIn, type CheckInsPeriod, checkInsKey } from './checkIns'
import { answersOf, type JournalResponse, type JournalResponseSummary } from './journal'
import { selectLoadedCheckIns, selectPicked, todaysAnswers } from './journalsSelectors'

/** Closes the small check-in for today. */
export const HideJournalCarousel = createAction('HideJournalCarousel', () => ({
  payload: toCalendarDate(now()),
}))

/** Empties the small check-in when it is done. */
export const ClearUnansweredJournalQuestions = createAction('ClearUnansweredJournalQuestions')

/** Orders the table of check-ins. */
export const SetSortByWellnessColumn = createAction<CheckInsOrder>('SetSortByWellnessColumn')

export const ListJournalQuestions = load('ListJournalQuestions', (_: undefined, { services }) =>
  services.journal.listJournalQuestions(),
)

/** Loads what the signed-in user hasn't answered today. */
export const ListUnansweredQuestions = load('ListUnansweredQuestions', (_: undefined, { state, services }) =>
  services.journal.listUnansweredQuestions(signedIn(state).id),
)

/** Loads what the signed-in user has answered today. */
export const ListRecentJournalResponses = load(
  'ListRecentJournalResponses',
  (_: undefined, { state, services }) => services.journal.listRecentJournalResponses(signedIn(state).id),
)

/** Shows what has come of a large team's check-ins, while the others are on their way. */
export const ShowFirstCheckIns = createAction<{
  readonly groupId: number
  readonly period: CheckInsPeriod
  readonly checkIns: readonly CheckIn[]
}>('ShowFirstCheckIns')

/** Loads the answers of a period: one's own, or for coaches those of an athlete or of the whole team. */
export const ListJournalResponses = load(
  'ListJournalResponses',
  async (period: CheckInsPeriod, { state, services, dispatch }) => {
    const { range, userId } = period
    const groupId = state.groups.selectedGroup
    const isOwn = userId === signedIn(state).id
    if (!isOwn && !reaches(selectRole(state), 'coach')) return { groupId, checkIns: [] }
    if (userId !== undefined) {
      const query = { range, userId, groupId: isOwn ? undefined : groupId }
      return { groupId, checkIns: await services.journal.listUserResponses(query) }
    }
    const questions = await dispatch(ListJournalQuestions()).unwrap()
    const questionIds = questions.map(({ id }) => id)
    const query = { range, groupId: selectedTeam(state), questionIds }
    const isKnown = selectLoadedCheckIns(state, period) !== undefined
    let shown = 0
    function show(summaries: readonly JournalResponseSummary[]) {
      // Each time twice as many: to draw them all takes a while.
      if (isKnown || summaries.length < 2 * shown) return
      shown = summaries.length
      dispatch(ShowFirstCheckIns({ groupId: query.groupId, period, checkIns: summaries.flatMap(answersOf) }))
    }
    const summaries = await services.journal.listJournalResponsesSummary(query, show)
    return { groupId, checkIns: summaries.flatMap(answersOf) }
  },
  { pendingId: (period) => `ListJournalResponses-${checkInsKey(period)}`, scope: 'team' },
)

/** Loads how the team felt on the days of a period, for its coaches. */
export const ListJournalResponsesSummary = load(
  'ListJournalResponsesSummary',
  async ({ range }: { range: TimeSeriesRange }, { state, services }) => {
    const groupId = selectedTeam(state)
    const questionIds = state.journal.questions
      .filter(({ questionType }) => questionType !== 'win')
      .map(({ id }) => id)
    return services.journal.listJournalResponsesSummary({ range, groupId, questionIds })
  },
  { scope: 'team' },
)

interface Answer {
  readonly questionId: number
  /** The value of the choice. */
  readonly response: number
}

/** Sends answers one by one: what is given, taken back and given again reaches the gateway in this order. */
const writes = new TaskQueue()

export const CreateJournalResponse = operation(
  'CreateJournalResponse',
  (answer: Answer, { state, services }) =>
    writes.enqueue(() =>
      services.journal.createJournalResponse({ ...answer, groupId: state.groups.selectedGroup }),
    ),
)

export const DeleteJournalResponse = operation(
  'DeleteJournalResponse',
  ({ response }: { response: JournalResponse }, { state, services }) =>
    writes.enqueue(() => services.journal.deleteJournalResponse(response, state.groups.selectedGroup)),
)

/** Answers a question, in place of today's earlier answer. Without a response that one is only taken back. */
export const AnswerJournalQuestion = operation(
  'AnswerJournalQuestion',
  async ({ questionId, response }: Pick<Answer, 'questionId'> & Partial<Answer>, { state, dispatch }) => {
    const earlier = todaysAnswers(state, questionId)
    // First the new one: if that fails, the earlier one still stands.
    const created =
      response === undefined
        ? undefined
        : await dispatch(quietly(CreateJournalResponse({ questionId, response }))).unwrap()
    for (const before of earlier)
      if (before.id !== created?.id)
        await dispatch(quietly(DeleteJournalResponse({ response: before }))).unwrap()
    return created
  },
)

/** Ends a check-in: the wins that weren't picked are none. */
export const BatchCreateResponses = operation(
  'BatchCreateResponses',
  async ({ questionIds }: { questionIds: readonly number[] }, { state, services, dispatch }) => {
    const groupId = state.groups.selectedGroup
    const open = questionIds.filter((id) => selectPicked(state, id) === undefined)
    try {
      return await writes.enqueue(() =>
        services.journal.batchCreateJournalResponses(
          open.map((questionId) => ({ questionId, response: 0, groupId })),
        ),
      )
    } catch (error) {
      // Some may have been kept: another try sends only the others.
      await dispatch(ListRecentJournalResponses())
      throw error
    }
  },
)

import { createAction } from '@reduxjs/toolkit'
import { toCalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import { TaskQueue } from '../../lib/taskQueue'
import { load, operation, quietly } from '../../store/operation'
import type { AppState } from '../../store/state'
import type { AppDispatch, StoreExtra } from '../../store/types'
import { noTeam } from '../groups/group'
import { selectedTeam } from '../groups/groupsSelectors'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import { signedIn } from '../users/usersOperations'
import type { CheckInsOrder } from './checkInRows'
import { type CheckIn, type CheckInsPeriod, checkInsKey } from './checkIns'
import {
  type JournalResponse,
  type JournalResponseSummary,
  responsesOf,
  type UserJournalResponse,
} from './journal'
import { selectLoadedCheckIns, selectPicked, todaysResponses } from './journalsSelectors'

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

/** Loads the questions that are still open in the signed-in user's check-in of today. */
export const ListUnansweredQuestions = load('ListUnansweredQuestions', (_: undefined, { state, services }) =>
  services.journal.listUnansweredQuestions(signedIn(state).id),
)

/** Loads what the signed-in user has picked in today's check-in. */
export const ListRecentJournalResponses = load(
  'ListRecentJournalResponses',
  (_: undefined, { state, services }) => services.journal.listRecentJournalResponses(signedIn(state).id),
)

/** A page begins to show a period, or ends that. */
export const ShowPeriod = createAction<TimeSeriesRange>('ShowPeriod')
export const LeavePeriod = createAction<TimeSeriesRange>('LeavePeriod')

/** Lets go of a whole team's check-ins once no page shows them: those of a year take a hundred megabytes. */
export const leavePeriod =
  (range: TimeSeriesRange) =>
  (dispatch: AppDispatch, _: () => AppState, { asked }: StoreExtra): void => {
    asked.clear()
    dispatch(LeavePeriod(range))
  }

/** Shows what has come of a large team's check-ins, while the others are on their way. */
export const ShowFirstCheckIns = createAction<{
  readonly groupId: number
  readonly period: CheckInsPeriod
  readonly checkIns: readonly CheckIn[]
}>('ShowFirstCheckIns')

/** Loads the check-ins of a period: one's own, or for coaches those of an athlete or of the whole team. */
export const ListJournalResponses = load(
  'ListJournalResponses',
  async (period: CheckInsPeriod, { state, getState, services, dispatch }) => {
    const { range, userId, areWins = false } = period
    const groupId = state.groups.selectedGroup
    const isOwn = userId === signedIn(state).id
    const before = selectLoadedCheckIns(state, period)
    const show = (summaries: readonly JournalResponseSummary[]) =>
      dispatch(
        ShowFirstCheckIns({ groupId: groupId ?? noTeam, period, checkIns: summaries.flatMap(responsesOf) }),
      )
    if (!before) show([])
    if (!isOwn && !reaches(selectRole(state), 'coach')) return { groupId, checkIns: [] }
    if (userId !== undefined) {
      const query = { range, userId, groupId: isOwn ? undefined : groupId }
      return { groupId, checkIns: await services.journal.listUserResponses(query) }
    }
    const { questions: known, areQuestionsListed } = state.journal
    const questions = areQuestionsListed ? known : await dispatch(ListJournalQuestions()).unwrap()
    const asked = questions.filter(({ questionType }) => (questionType === 'win') === areWins)
    const query = { range, groupId: selectedTeam(state), questionIds: asked.map(({ id }) => id) }
    let shown = 0
    const summaries = await services.journal.listJournalResponsesSummary(query, (summaries) => {
      // They may have been let go of meanwhile.
      if (!selectLoadedCheckIns(getState(), period)) return false
      // Each time twice as many: to draw them all takes a while.
      if ((!before || before.isPart) && summaries.length >= 2 * shown) {
        shown = summaries.length
        show(summaries)
      }
      return true
    })
    return { groupId, checkIns: summaries.flatMap(responsesOf) }
  },
  { pendingId: (period) => `ListJournalResponses-${checkInsKey(period)}`, scope: 'team' },
)

/** Sends one choice after another: what is picked, taken back and picked again reaches the gateway in this order. */
const writes = new TaskQueue()

export const CreateJournalResponse = operation(
  'CreateJournalResponse',
  (response: UserJournalResponse, { state, services }) =>
    writes.enqueue(() =>
      services.journal.createJournalResponse({ ...response, groupId: state.groups.selectedGroup }),
    ),
)

export const DeleteJournalResponse = operation(
  'DeleteJournalResponse',
  ({ response }: { response: JournalResponse }, { state, services }) =>
    writes.enqueue(() => services.journal.deleteJournalResponse(response, state.groups.selectedGroup)),
)

/** Answers a question in place of what was picked earlier today. Without a response that is only taken back. */
export const AnswerJournalQuestion = operation(
  'AnswerJournalQuestion',
  async ({ questionId, response }: { questionId: number; response?: number }, { state, dispatch }) => {
    const earlier = todaysResponses(state, questionId)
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

import { createReducer, type Draft } from '@reduxjs/toolkit'
import type { CalendarDate } from '../../lib/dates'
import { noTeam } from '../groups/group'
import type { CheckInsOrder } from './checkInRows'
import { checkInsKey, isSameCheckIn, isWithin, type LoadedCheckIns, rangeKey } from './checkIns'
import type { JournalQuestion, JournalResponse } from './journal'
import {
  AnswerJournalQuestion,
  BatchCreateResponses,
  ClearUnansweredJournalQuestions,
  CreateJournalResponse,
  DeleteJournalResponse,
  HideJournalCarousel,
  LeavePeriod,
  ListJournalQuestions,
  ListJournalResponses,
  ListRecentJournalResponses,
  ListUnansweredQuestions,
  SetSortByWellnessColumn,
  ShowFirstCheckIns,
  ShowPeriod,
} from './journalsOperations'

export interface JournalState {
  /** In the order in which they are asked. */
  readonly questions: readonly JournalQuestion[]
  /** Whether those are all of them. */
  readonly areQuestionsListed: boolean
  /** What the signed-in user picked in today's check-in, the last choice at the end. */
  readonly responses: readonly JournalResponse[]
  /** Whether those are all of them. */
  readonly areResponsesListed: boolean
  /** The choice that was pressed just now, by question, until the gateway has it; null for one taken back. */
  readonly picked: Readonly<Record<number, number | null>>
  /** The questions of the small check-in; nothing until they are known. They stay until it is done. */
  readonly unansweredQuestions?: readonly number[]
  /** The day on which the small check-in was closed. */
  readonly hiddenOn?: CalendarDate
  /** The check-ins of whole periods, by team and `checkInsKey`. */
  readonly checkIns: Readonly<Record<number, Readonly<Record<string, LoadedCheckIns>>>>
  /** How many pages show each period, by `rangeKey`. */
  readonly viewers: Readonly<Record<string, number>>
  readonly checkInsOrder: CheckInsOrder
}

const empty: JournalState = {
  questions: [],
  areQuestionsListed: false,
  responses: [],
  areResponsesListed: false,
  picked: {},
  checkIns: {},
  viewers: {},
  checkInsOrder: { column: 'date', isAscending: false },
}

/** Shows what is picked for a question today, or that nothing is any more, in all periods that are loaded. */
function showResponse(state: Draft<JournalState>, changed: JournalResponse) {
  const picked = state.responses.findLast((response) => isSameCheckIn(response, changed))
  const isWin = state.questions.some(
    ({ id, questionType }) => id === changed.questionId && questionType === 'win',
  )
  for (const loaded of Object.values(state.checkIns).flatMap((ofTeam) => Object.values(ofTeam))) {
    const { range, userId, areWins = false } = loaded.period
    if (userId === undefined ? areWins !== isWin : userId !== changed.uid) continue
    if (!isWithin(range)(changed)) continue
    loaded.checkIns = loaded.checkIns.filter((checkIn) => !isSameCheckIn(checkIn, changed))
    if (picked) loaded.checkIns.push(picked)
  }
}

function keepResponse(state: Draft<JournalState>, response: JournalResponse) {
  state.responses = [...state.responses.filter(({ id }) => id !== response.id), response]
  showResponse(state, response)
}

export const journalsReducer = createReducer(empty, (builder) =>
  builder
    .addCase(HideJournalCarousel, (state, { payload: today }) => {
      state.hiddenOn = today
    })
    .addCase(ClearUnansweredJournalQuestions, (state) => {
      state.unansweredQuestions = []
    })
    .addCase(SetSortByWellnessColumn, (state, { payload }) => {
      state.checkInsOrder = payload
    })
    .addCase(ListJournalQuestions.fulfilled, (state, { payload }) => {
      state.questions = payload as Draft<JournalQuestion[]>
      state.areQuestionsListed = true
    })
    .addCase(ListUnansweredQuestions.fulfilled, (state, { payload }) => {
      state.unansweredQuestions = payload.map(({ id }) => id)
      for (const question of payload as Draft<JournalQuestion[]>) {
        const index = state.questions.findIndex(({ id }) => id === question.id)
        if (index < 0) state.questions.push(question)
        else state.questions[index] = question
      }
    })
    .addCase(ListRecentJournalResponses.fulfilled, (state, { payload }) => {
      state.responses = payload
      state.areResponsesListed = true
    })
    .addCase(CreateJournalResponse.fulfilled, (state, { payload }) => keepResponse(state, payload))
    .addCase(BatchCreateResponses.fulfilled, (state, { payload }) => {
      for (const response of payload) keepResponse(state, response)
    })
    .addCase(DeleteJournalResponse.fulfilled, (state, { meta: { arg } }) => {
      state.responses = state.responses.filter(({ id }) => id !== arg.response.id)
      showResponse(state, arg.response)
    })
    .addCase(AnswerJournalQuestion.pending, (state, { meta: { arg } }) => {
      state.picked[arg.questionId] = arg.response ?? null
    })
    .addCase(ShowFirstCheckIns, (state, { payload: { groupId, period, checkIns } }) => {
      state.checkIns[groupId] ??= {}
      state.checkIns[groupId][checkInsKey(period)] = { period, checkIns: [...checkIns], isPart: true }
    })
    .addCase(ListJournalResponses.fulfilled, (state, { payload: { groupId = noTeam, checkIns }, meta }) => {
      const key = checkInsKey(meta.arg)
      const ofTeam = state.checkIns[groupId]
      // They may have been let go of meanwhile.
      if (ofTeam?.[key]) ofTeam[key] = { period: meta.arg, checkIns: [...checkIns] }
    })
    .addCase(ShowPeriod, ({ viewers }, { payload: range }) => {
      viewers[rangeKey(range)] = (viewers[rangeKey(range)] ?? 0) + 1
    })
    .addCase(LeavePeriod, ({ viewers, checkIns }, { payload: range }) => {
      const left = (viewers[rangeKey(range)] ?? 1) - 1
      viewers[rangeKey(range)] = left
      if (left > 0) return
      delete viewers[rangeKey(range)]
      for (const ofTeam of Object.values(checkIns))
        for (const areWins of [false, true]) delete ofTeam[checkInsKey({ range, areWins })]
    })
    .addMatcher(AnswerJournalQuestion.settled, (state, { meta: { arg } }) => {
      delete state.picked[arg.questionId]
    }),
)

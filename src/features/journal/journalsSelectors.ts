import { createSelector } from '@reduxjs/toolkit'
import { isToday } from '../../lib/dates'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import { type CheckInsPeriod, checkInsKey } from './checkIns'
import { checkInCards, type DatedResponse, type JournalResponse, type Wellness, wellnessOn } from './journal'

/** What the signed-in user answered to a question today, the last answer at the end. */
export const todaysAnswers = ({ journal }: AppState, questionId: number): readonly JournalResponse[] =>
  journal.responses.filter((response) => response.questionId === questionId && isToday(response.createdAt))

/** The value of the choice that shows as picked. */
export function selectPicked(state: AppState, questionId: number): number | undefined {
  const pressed = state.journal.picked[questionId]
  if (pressed === undefined) return todaysAnswers(state, questionId).at(-1)?.response
  return pressed ?? undefined
}

/** The answers of a period; nothing until they are loaded. */
export const selectCheckIns = (
  { journal, groups }: AppState,
  period: CheckInsPeriod,
): readonly JournalResponse[] | undefined =>
  journal.checkIns[groups.selectedGroup ?? noTeam]?.[checkInsKey(period)]

/** The cards of the small check-in. */
export const selectCards = createSelector(
  ({ journal }: AppState) => journal.questions,
  ({ journal }: AppState) => journal.unansweredQuestions,
  (questions, ids) =>
    checkInCards(ids.flatMap((id) => questions.find((question) => question.id === id) ?? [])),
)

/** All answers that are loaded, by person. */
const selectAnswers = createSelector(
  ({ journal }: AppState) => journal.responses,
  ({ journal }: AppState) => journal.checkIns,
  ({ journal }: AppState) => journal.userResponses,
  (responses, checkIns, summaries) => {
    const answers = new Map<number, DatedResponse[]>()
    const add = (uid: number, response: DatedResponse) => {
      const others = answers.get(uid)
      if (others) others.push(response)
      else answers.set(uid, [response])
    }
    for (const { uid, createdAt, userResponses } of Object.values(summaries).flat())
      for (const response of userResponses) add(uid, { ...response, createdAt })
    for (const response of [responses, ...Object.values(checkIns).flatMap(Object.values)].flat())
      add(response.uid, response)
    return answers
  },
)

/** Tells how somebody felt on a day, for instance that of a workout, as far as their answers are loaded. */
export const selectWellness: (state: AppState) => (userId: number, day: number) => Wellness = createSelector(
  ({ journal }: AppState) => journal.questions,
  selectAnswers,
  (questions, answers) => (userId, day) => wellnessOn(day, questions, answers.get(userId) ?? []),
)

import { createSelector } from '@reduxjs/toolkit'
import { dateIn } from '../../lib/dateIn'
import { toCalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import { type CheckInsPeriod, checkInsKey, type LoadedCheckIns } from './checkIns'
import { checkInCards, type DatedResponse, type JournalResponse, type Wellness, wellnessOn } from './journal'

/** The signed-in user's answers to a question today, the last one at the end. */
export const todaysAnswers = ({ journal }: AppState, questionId: number): readonly JournalResponse[] =>
  journal.responses.filter(
    (response) => response.questionId === questionId && response.date === toCalendarDate(now()),
  )

/** The value of the choice that shows as picked. */
export function selectPicked(state: AppState, questionId: number): number | undefined {
  const pressed = state.journal.picked[questionId]
  if (pressed === undefined) return todaysAnswers(state, questionId).at(-1)?.response
  return pressed ?? undefined
}

/** The answers of a period; nothing until the first of them are loaded. */
export const selectLoadedCheckIns = (
  { journal, groups }: AppState,
  period: CheckInsPeriod,
): LoadedCheckIns | undefined => journal.checkIns[groups.selectedGroup ?? noTeam]?.[checkInsKey(period)]

/** The cards of the small check-in. */
export const selectCards = createSelector(
  ({ journal }: AppState) => journal.questions,
  ({ journal }: AppState) => journal.unansweredQuestions,
  (questions, ids = []) =>
    checkInCards(ids.flatMap((id) => questions.find((question) => question.id === id) ?? [])),
)

/** All answers that are loaded, by person. */
const selectAnswers = createSelector(
  ({ journal }: AppState) => journal.responses,
  ({ journal }: AppState) => journal.checkIns,
  (responses, checkIns) => {
    const answers = new Map<number, DatedResponse[]>()
    const periods = Object.values(checkIns).flatMap((ofTeam) => Object.values(ofTeam))
    const known = [...periods.flatMap((period) => period.checkIns), ...responses]
    for (const answer of known) {
      const others = answers.get(answer.uid)
      if (others) others.push(answer)
      else answers.set(answer.uid, [answer])
    }
    return answers
  },
)

/**
 * Tells how somebody felt on the day of something that they did then and there, for instance of a workout, as far as
 * their answers are loaded.
 */
export const selectWellness: (
  state: AppState,
) => (userId: number, time: number, timezone: string | undefined) => Wellness = createSelector(
  ({ journal }: AppState) => journal.questions,
  selectAnswers,
  (questions, answers) => (userId, time, timezone) =>
    wellnessOn(dateIn(timezone, time), questions, answers.get(userId) ?? []),
)

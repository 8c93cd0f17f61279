import { createSelector } from '@reduxjs/toolkit'
import { type CalendarDate, toCalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import type { AppState } from '../../store/state'
import { noTeam } from '../groups/group'
import { type CheckInsPeriod, checkInsKey, type LoadedCheckIns } from './checkIns'
import { checkInCards, type DatedResponse, type JournalResponse, type Wellness, wellnessOn } from './journal'

/** What the signed-in user picked for a question in today's check-in, the last choice at the end. */
export const todaysResponses = ({ journal }: AppState, questionId: number): readonly JournalResponse[] =>
  journal.responses.filter(
    (response) => response.questionId === questionId && response.date === toCalendarDate(now()),
  )

/** The value of the choice that shows as picked. */
export function selectPicked(state: AppState, questionId: number): number | undefined {
  const pressed = state.journal.picked[questionId]
  if (pressed === undefined) return todaysResponses(state, questionId).at(-1)?.response
  return pressed ?? undefined
}

/** The check-ins of a period; nothing until the first of them are loaded. */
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

/** All that is loaded of check-ins, by person. */
const selectByPerson = createSelector(
  ({ journal }: AppState) => journal.responses,
  ({ journal }: AppState) => journal.checkIns,
  (responses, checkIns) => {
    const byPerson = new Map<number, DatedResponse[]>()
    const periods = Object.values(checkIns).flatMap((ofTeam) => Object.values(ofTeam))
    const known = [...periods.flatMap((period) => period.checkIns), ...responses]
    for (const response of known) {
      const others = byPerson.get(response.uid)
      if (others) others.push(response)
      else byPerson.set(response.uid, [response])
    }
    return byPerson
  },
)

/** Tells how somebody felt on a day, as far as their check-ins are loaded. */
export const selectWellness: (state: AppState) => (userId: number, date: CalendarDate) => Wellness =
  createSelector(
    ({ journal }: AppState) => journal.questions,
    selectByPerson,
    (questions, byPerson) => (userId, date) => wellnessOn(date, questions, byPerson.get(userId) ?? []),
  )

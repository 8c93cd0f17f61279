import { HXPalette } from '../../design/theme/tokens'
import type { CalendarDate } from '../../lib/dates'
import { firstUpper } from '../../lib/texts'

/** The subject of a question in the daily check-in. */
export type QuestionType = 'mood' | 'sleep' | 'win'

/** A choice that a question offers. */
export interface QuestionChoice {
  /** In quarters from 0 to 1, the best. */
  readonly value: number
  readonly title: string
  readonly emoji: string
  /** The question that it belongs to, where one page shows the choices of several. */
  readonly questionId?: number
}

export interface JournalQuestion {
  readonly id: number
  readonly question: string
  readonly questionType: QuestionType
  readonly choices: readonly QuestionChoice[]
  readonly createdAt: number
  readonly updatedAt: number
}

/** What somebody picked for one question of a check-in. */
export interface JournalResponse {
  readonly id: number
  readonly uid: number
  readonly groupId?: number
  readonly questionId: number
  /** The value of the choice picked; 0 for a win that wasn't one. */
  readonly response: number
  readonly responseNotes?: string
  /** The points that it earned in a running campaign. */
  readonly points?: number
  /** The day that it is for, by the clocks where it was first given. */
  readonly date: CalendarDate
  readonly createdAt: number
  readonly updatedAt: number
}

export type UserJournalResponse = Pick<JournalResponse, 'questionId' | 'response'>

export type DatedResponse = Pick<JournalResponse, 'questionId' | 'response' | 'date'>

/** All that somebody picked in one check-in. */
export interface JournalResponseSummary {
  readonly uid: number
  readonly date: CalendarDate
  readonly userResponses: readonly UserJournalResponse[]
}

export const responsesOf = ({ uid, date, userResponses }: JournalResponseSummary) =>
  userResponses.map((response) => ({ ...response, uid, date }))

/** Good 😀 */
export const displayChoice = ({ title, emoji }: QuestionChoice): string => `${firstUpper(title)} ${emoji}`

/** The question that stands for all wins; the gateway knows none of this id. */
export const mergedWinId = -1

const isWin = ({ questionType }: JournalQuestion) => questionType === 'win'

/** The choice of a win question that says "yes", with the question as its title. */
const winChoice = ({ id, question, choices }: JournalQuestion): readonly QuestionChoice[] =>
  choices
    .filter(({ value }) => value === 1)
    .slice(0, 1)
    .map((choice) => ({ ...choice, title: question, questionId: id }))

/** The pages of a check-in: a question each, and at the end one page for all wins. */
export function checkInPages(questions: readonly JournalQuestion[]): readonly JournalQuestion[] {
  const plain = questions.filter((question) => !isWin(question))
  const wins = questions.filter(isWin)
  const [first] = wins
  const choices = wins.flatMap(winChoice)
  if (!first || choices.length === 0) return plain
  return [...plain, { ...first, id: mergedWinId, question: 'How did you win yesterday?', choices }]
}

/** The pages of the small check-in: wins come only with other questions, and three or more at a time. */
export function checkInCards(questions: readonly JournalQuestion[]): readonly JournalQuestion[] {
  const plain = questions.filter((question) => !isWin(question))
  return plain.length > 0 && questions.length - plain.length > 2 ? checkInPages(questions) : plain
}

/** The id of the question that a choice belongs to. */
export const questionOf = (question: JournalQuestion, { questionId }: QuestionChoice): number =>
  questionId ?? question.id

/** The first question of a kind. */
export const findQuestion = (
  questions: readonly JournalQuestion[],
  type: QuestionType,
): JournalQuestion | undefined => questions.find(({ questionType }) => questionType === type)

/** The choice that has this value. */
export const getWellnessChoice = (
  value: number | undefined,
  question: JournalQuestion | undefined,
): QuestionChoice | undefined => question?.choices.find((choice) => choice.value === value)

const { teal, orange, red } = HXPalette

const responseColors = new Map<number | undefined, string>([
  [1, teal[300]],
  [0.75, teal[100]],
  [0.5, orange[100]],
  [0.25, red[100]],
  [0, red[300]],
])

/** From green for the best choice to red; none for a value that no choice has. */
export const getWellnessResponseColor = (value: number | undefined): string | undefined =>
  responseColors.get(value)

/** Somebody's mood and sleep on a day, as far as they are known. */
export interface Wellness {
  readonly mood?: QuestionChoice
  readonly sleep?: QuestionChoice
}

/** How somebody felt and slept on a day, from all their responses: what they picked last is at the end. */
export function wellnessOn(
  day: CalendarDate,
  questions: readonly JournalQuestion[],
  responses: readonly DatedResponse[],
): Wellness {
  const onDay = responses.filter(({ date }) => date === day)
  const choiceFor = (type: QuestionType) => {
    const question = findQuestion(questions, type)
    const last = onDay.findLast(({ questionId }) => questionId === question?.id)
    return getWellnessChoice(last?.response, question)
  }
  return { mood: choiceFor('mood'), sleep: choiceFor('sleep') }
}

import { midnight } from '../../lib/dates'
import { sortedBy } from '../../lib/sorting'
import { displayName, type User } from '../users/user'
import type { CheckIn } from './checkIns'
import { getWellnessChoice, type JournalQuestion } from './journal'

/** What the table of check-ins shows of each, with its title. */
export const wellnessColumns = {
  date: 'Date',
  athlete: 'Athlete',
  mood: 'Mood',
  sleep: 'Sleep',
  wins: 'Wins',
} as const

export type HXWellnessTableColumn = keyof typeof wellnessColumns

export interface CheckInsOrder {
  readonly column: HXWellnessTableColumn
  readonly isAscending: boolean
}

interface Answer {
  readonly display: string
  readonly value: number
}

/** What one person answered on one day. */
export interface JournalRowData {
  readonly date: number
  readonly uid: number
  /** Once they are loaded. */
  readonly athlete?: User
  readonly mood?: Answer
  readonly sleep?: Answer
  readonly wins: readonly string[]
}

type Row = { -readonly [Field in keyof JournalRowData]: JournalRowData[Field] }

/** The rows of the table. Answers to questions that aren't loaded are left out. */
export function journalRows(
  responses: readonly CheckIn[],
  questions: readonly JournalQuestion[],
  users: Readonly<Record<number, User>>,
): readonly JournalRowData[] {
  const known = new Map(questions.map((question) => [question.id, question]))
  const rows = new Map<string, Row>()
  for (const { uid, questionId, response: value, createdAt } of responses) {
    const question = known.get(questionId)
    if (!question) continue
    const date = midnight(createdAt)
    const key = `${date}-${uid}`
    const row: Row = rows.get(key) ?? { date, uid, athlete: users[uid], wins: [] }
    rows.set(key, row)
    const { questionType } = question
    if (questionType !== 'win')
      row[questionType] = { display: getWellnessChoice(value, question)?.title ?? 'N/A', value }
    else if (value === 1) row.wins = [...row.wins, question.question]
  }
  return [...rows.values()]
}

const values: Readonly<Record<HXWellnessTableColumn, (row: JournalRowData) => number | string>> = {
  date: ({ date }) => date,
  athlete: ({ athlete }) => (athlete ? displayName(athlete) : ''),
  // Who hasn't answered stands below those who feel worst.
  mood: ({ mood }) => mood?.value ?? -1,
  sleep: ({ sleep }) => sleep?.value ?? -1,
  wins: () => 0,
}

const worst = ({ mood, sleep }: JournalRowData) => Math.min(mood?.value ?? 1, sleep?.value ?? 1)

export function sortRows(
  rows: readonly JournalRowData[],
  { column, isAscending }: CheckInsOrder,
): readonly JournalRowData[] {
  // Of those that are equal, whoever doesn't feel well stands on top.
  const worstFirst = rows.toSorted((one, other) => worst(one) - worst(other))
  return sortedBy(worstFirst, values[column], isAscending)
}

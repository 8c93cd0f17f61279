import type { CalendarDate } from '../../lib/dates'
import { sortedBy } from '../../lib/sorting'
import { displayName, type User } from '../users/user'
import type { CheckIn } from './checkIns'
import { getWellnessChoice, type JournalQuestion } from './journal'

/** The columns of the table of check-ins, with their titles. */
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

/** How somebody felt or slept. */
interface Score {
  readonly display: string
  readonly value: number
}

/** The check-in of one person on one day. */
export interface JournalRowData {
  readonly date: CalendarDate
  readonly uid: number
  readonly mood?: Score
  readonly sleep?: Score
  readonly wins: readonly string[]
}

interface Row extends Pick<JournalRowData, 'date' | 'uid'> {
  mood?: Score
  sleep?: Score
  readonly wins: string[]
}

/** The rows of the table. What belongs to questions that aren't loaded is left out. */
export function journalRows(
  responses: readonly CheckIn[],
  questions: readonly JournalQuestion[],
): readonly JournalRowData[] {
  const known = new Map(questions.map((question) => [question.id, question]))
  const days = new Map<CalendarDate, Map<number, Row>>()
  for (const { uid, questionId, response: value, date } of responses) {
    const question = known.get(questionId)
    if (!question) continue
    const day = days.get(date) ?? new Map<number, Row>()
    days.set(date, day)
    const row = day.get(uid) ?? { date, uid, wins: [] }
    day.set(uid, row)
    const { questionType } = question
    if (questionType !== 'win')
      row[questionType] = { display: getWellnessChoice(value, question)?.title ?? 'N/A', value }
    else if (value === 1) row.wins.push(question.question)
  }
  return [...days.values()].flatMap((day) => [...day.values()])
}

type Users = Readonly<Record<number, User>>

const values: Readonly<
  Record<HXWellnessTableColumn, (row: JournalRowData, users: Users) => number | string>
> = {
  date: ({ date }) => date,
  athlete: ({ uid }, users) => (users[uid] ? displayName(users[uid]) : ''),
  // Who hasn't said how they felt stands below those who feel worst.
  mood: ({ mood }) => mood?.value ?? -1,
  sleep: ({ sleep }) => sleep?.value ?? -1,
  wins: () => 0,
}

const worst = ({ mood, sleep }: JournalRowData) => Math.min(mood?.value ?? 1, sleep?.value ?? 1)

/** Only an order by athlete needs people. */
export function sortRows(
  rows: readonly JournalRowData[],
  { column, isAscending }: CheckInsOrder,
  users: Users = {},
): readonly JournalRowData[] {
  // Of those that are equal, whoever doesn't feel well stands on top.
  const worstFirst = rows.toSorted((one, other) => worst(one) - worst(other))
  return sortedBy(worstFirst, (row) => values[column](row, users), isAscending)
}

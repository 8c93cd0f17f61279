import { create } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import {
  type JournalQuestion,
  JournalQuestion_Type,
  JournalQuestionSchema,
  JournalQuestions,
} from '../../protocol/gen/halvex/app/v3/journal_questions_pb'
import type { JournalResponse } from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { dateIn } from '../../src/lib/dateIn'
import type { CalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import { timeOf } from '../dates'
import { refuse } from '../rights'
import { service } from '../service'

const { MOOD, SLEEP, WIN } = JournalQuestion_Type

/** From the best choice to the worst. */
const scale = (...choices: readonly (readonly [title: string, emoji: string])[]) =>
  choices.map(([title, emoji], index) => ({ title, emoji, value: 1 - index / 4 }))

const win = (question: string, emoji: string) => ({
  question,
  questionType: WIN,
  choices: [
    { title: 'Yes', emoji, value: 1 },
    { title: 'No', emoji: '➖', value: 0 },
  ],
})

const asked = [
  {
    question: 'How are you feeling today?',
    questionType: MOOD,
    choices: scale(['Rad', '🤩'], ['Good', '😀'], ['Meh', '😐'], ['Bad', '🙁'], ['Awful', '😫']),
  },
  {
    question: 'How did you sleep last night?',
    questionType: SLEEP,
    choices: scale(['Sound', '😴'], ['Good', '😌'], ['Meh', '😐'], ['Bad', '🥱'], ['Restless', '😵‍💫']),
  },
  win('Ate well', '🥗'),
  win('Drank enough water', '💧'),
  win('Stretched', '🤸'),
]

/** The questions of the daily check-in, the same for every team. */
export const questions: readonly JournalQuestion[] = asked.map((question, index) => {
  const createdAt = timestampFromMs(Date.UTC(2024, 0, 1))
  return create(JournalQuestionSchema, { ...question, id: index + 1, createdAt, updatedAt: createdAt })
})

/** The day of somebody's check-in, by the clocks where they were. */
export const checkedInOn = ({ timezone, createdAt }: JournalResponse): CalendarDate =>
  dateIn(timezone, timeOf(createdAt))

/** The date at a time that the clocks show so many hours from UTC. */
export const dateAt = (time: number, timezoneOffset = 0): CalendarDate =>
  dateIn('UTC', time + timezoneOffset * hour)

export const journalQuestions = service(JournalQuestions, ({ tables }) => ({
  listJournalQuestions: () => ({ questions: [...questions] }),

  listUnansweredJournalQuestions({ userId, timezoneOffset }, caller) {
    if (userId !== caller.uid) throw refuse('Only they know what they have answered.')
    const today = dateAt(now(), timezoneOffset)
    const done = new Set(
      tables.journalResponses
        .by('uid', caller.uid)
        .filter((response) => checkedInOn(response) === today)
        .map(({ questionId }) => questionId),
    )
    return { questions: questions.filter(({ id }) => !done.has(id)) }
  },
}))

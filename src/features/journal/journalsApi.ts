import {
  JournalQuestion_Type,
  type JournalQuestion as JournalQuestionMessage,
  JournalQuestions,
} from '../../../protocol/gen/halvex/app/v3/journal_questions_pb'
import {
  type JournalResponse as JournalResponseMessage,
  type JournalResponseSummary as JournalResponseSummaryMessage,
  JournalResponses,
} from '../../../protocol/gen/halvex/app/v3/journal_responses_pb'
import type { Gateway } from '../../gateway/gateway'
import { allPages } from '../../gateway/pages'
import { dateFrom, timeFrom, timestampOf, wireEnum } from '../../gateway/wire'
import type { Complete } from '../../lib/complete'
import { dateIn } from '../../lib/dateIn'
import { addDays, toCalendarDate } from '../../lib/dates'
import { now } from '../../lib/now'
import { sqlTimezone } from '../../lib/timezone'
import type { TimeSeriesRange } from '../timeSeries/timeSeries'
import { isWithin } from './checkIns'
import type { JournalQuestion, JournalResponse, JournalResponseSummary, QuestionType } from './journal'

type NewResponse = Pick<JournalResponse, 'questionId' | 'response' | 'groupId'>

interface ResponsesQuery {
  readonly range: TimeSeriesRange
  readonly userId: number
  /** Coaches see what their athletes picked in this team. */
  readonly groupId?: number | undefined
}

interface SummaryQuery {
  readonly range: TimeSeriesRange
  readonly groupId: number
  readonly questionIds: readonly number[]
}

export function createJournalsApi(gateway: Gateway) {
  const questions = gateway.client(JournalQuestions)
  const responses = gateway.client(JournalResponses)

  const createJournalResponse = async (response: NewResponse) =>
    responseFrom(await responses.createJournalResponse({ ...response, timezone: sqlTimezone() }))

  async function listUserResponses({ range, ...query }: ResponsesQuery) {
    const pages = await allPages((pageToken) =>
      responses.listJournalResponses({
        groupOrUser: false,
        ...query,
        startTime: dayOf(range.start),
        endTime: dayOf(range.end),
        timezoneOffset: timezoneOffset(),
        pageToken,
      }),
    )
    return gateway.records(
      pages.flatMap((page) => page.responses.flatMap(({ response }) => response ?? [])),
      responseFrom,
    )
  }

  return {
    listUserResponses,

    listJournalQuestions: async () =>
      gateway.records((await questions.listJournalQuestions({})).questions, questionFrom),

    async listUnansweredQuestions(userId: number) {
      const request = { userId, timezoneOffset: timezoneOffset() }
      return gateway.records(
        (await questions.listUnansweredJournalQuestions(request)).questions,
        questionFrom,
      )
    },

    /** Today's check-in, as far as it is done. */
    async listRecentJournalResponses(userId: number) {
      const today = now()
      return listUserResponses({ userId, range: { start: today, end: addDays(today, 1) } })
    },

    /** Tells what has come of a large team, page by page, as long as that is wanted, and gives all of it in the end. */
    async listJournalResponsesSummary(
      { range, groupId, questionIds }: SummaryQuery,
      onPage: (summaries: readonly JournalResponseSummary[]) => boolean,
    ) {
      const summaries: JournalResponseSummary[] = []
      // Where clocks differ by half an hour from others, a day more comes along.
      const isAsked = isWithin(range)
      await allPages(async (pageToken) => {
        const page = await responses.listJournalResponsesSummary({
          groupId,
          questionIds: [...questionIds],
          startTime: timestampOf(range.start),
          endTime: timestampOf(range.end),
          timezoneOffset: timezoneOffset(),
          pageToken,
        })
        const known = page.responses.flatMap(({ response }) => (response ? summaryFrom(response) : []))
        summaries.push(...known.filter(isAsked))
        return page.nextPageToken && onPage(summaries) ? { nextPageToken: page.nextPageToken } : {}
      })
      return summaries
    },

    createJournalResponse,

    /** Sends them side by side, and fails when one of them did, but only after all have ended. */
    async batchCreateJournalResponses(given: readonly NewResponse[]) {
      const results = await Promise.allSettled(given.map(createJournalResponse))
      return results.map((result) => {
        if (result.status === 'rejected') throw result.reason
        return result.value
      })
    },

    async deleteJournalResponse({ id, questionId }: JournalResponse, groupId: number | undefined) {
      await responses.deleteJournalResponse({ id, questionId, groupId })
    },
  }
}

/** Whole hours from UTC; half an hour is dropped. */
const timezoneOffset = () => Math.trunc(-new Date(now()).getTimezoneOffset() / 60)

/** The day that a time shows on this device, as the gateway writes a day: its start in UTC. */
const dayOf = (time: number) => timestampOf(Date.parse(toCalendarDate(time)))

const questionType = wireEnum<QuestionType>({
  mood: JournalQuestion_Type.MOOD,
  sleep: JournalQuestion_Type.SLEEP,
  win: JournalQuestion_Type.WIN,
})

const questionFrom = (message: JournalQuestionMessage): Complete<JournalQuestion> => ({
  id: message.id ?? 0,
  question: message.question ?? '',
  questionType: questionType.need(message.questionType ?? JournalQuestion_Type.MOOD, 'question type'),
  choices: message.choices.map(({ value = 0, title = '', emoji = '' }) => ({ value, title, emoji })),
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

const responseFrom = (message: JournalResponseMessage): Complete<JournalResponse> => ({
  id: message.id ?? 0,
  uid: message.uid ?? 0,
  groupId: message.groupId,
  questionId: message.questionId ?? 0,
  response: message.response ?? 0,
  responseNotes: message.responseNotes,
  points: message.points,
  date: dateIn(message.timezone, timeFrom(message.createdAt) ?? 0),
  createdAt: timeFrom(message.createdAt) ?? 0,
  updatedAt: timeFrom(message.updatedAt) ?? 0,
})

const summaryFrom = (message: JournalResponseSummaryMessage): Complete<JournalResponseSummary> => ({
  uid: message.uid ?? 0,
  date: message.date ? dateFrom(message.date) : toCalendarDate(timeFrom(message.createdAt) ?? 0),
  userResponses: message.userResponses.map(({ questionId = 0, response = 0 }) => ({ questionId, response })),
})

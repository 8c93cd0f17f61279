import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type JournalResponse,
  JournalResponseSchema,
  JournalResponses,
} from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { UserSchema } from '../../protocol/gen/halvex/app/v3/users_pb'
import { dateIn } from '../../src/lib/dateIn'
import type { CalendarDate } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import { dateOf, timeOf } from '../dates'
import { pageOf } from '../pages'
import { isCoach, membershipIn, membersOf, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { rewarded } from './campaignPoints'
import { checkedInOn, dateAt, questions } from './journalQuestions'

/** With so many responses or check-ins a page is full. */
const fullPage = 10_000

/** A daily check-in is for its author and for the coaches of the team that it was done in. */
export const journalResponses = service(JournalResponses, ({ tables }) => {
  /** Whether the caller coaches the team, and the one they ask for is still in it. */
  const coaches = (caller: Caller, groupId: number | undefined, uid = caller.uid) =>
    isCoach(membershipIn(tables, caller.uid, groupId)?.role) && Boolean(membershipIn(tables, uid, groupId))

  function nameOf(uid: number) {
    const { firstName, lastName, image } = tables.users.get(uid) ?? {}
    return create(UserSchema, { uid, firstName, lastName, image })
  }

  /** Somebody's responses from a time on, and some of the days before: elsewhere a date begins earlier. */
  function responsesSince(uid: number, start: number) {
    const responses: JournalResponse[] = []
    // In a year somebody gives thousands, so the older ones aren't read.
    for (const response of tables.journalResponses.latest('uid', uid)) {
      if (timeOf(response.createdAt) < start - 2 * day) break
      responses.push(response)
    }
    return responses.reverse()
  }

  /** One page of a team's check-ins. It comes person by person, so that nobody else waits for long. */
  function ofTeam<Each>(
    groupId: number | undefined,
    pageToken: string | undefined,
    given: (uid: number) => readonly Each[],
  ) {
    const people = [...membersOf(tables, groupId)].map((id) => ({ id }))
    const { items: left } = pageOf(people, { pageToken }, people.length)
    const responses: Each[] = []
    const next = left.findIndex(({ id }) => {
      if (responses.length >= fullPage) return true
      responses.push(...given(id))
      return false
    })
    const { nextPageToken } = pageOf(people, { pageToken }, next < 0 ? people.length : next)
    return { responses, nextPageToken }
  }

  return {
    /** A second response to a question on the same day replaces the first. */
    createJournalResponse({ groupId, questionId, response, responseNotes, timezone }, caller) {
      if (groupId !== undefined) requireRole(tables, caller, groupId)
      const question = questions.find(({ id }) => id === questionId)
      if (!question) throw refuse('This question is no longer asked.', Code.NotFound)
      if (!question.choices.some(({ value }) => value === response))
        throw refuse('Please pick one of the answers.', Code.InvalidArgument)
      const { uid } = caller
      const today = dateIn(timezone, now())
      const earlier = tables.journalResponses
        .by('uid', uid)
        .find((one) => one.questionId === questionId && checkedInOn(one) === today)
      // A correction is for the coaches who have the first response, as long as they are theirs.
      const isTheirs = earlier && membershipIn(tables, uid, earlier.groupId)
      const team = isTheirs ? earlier.groupId : groupId
      const fields = { uid, groupId: team, questionId, response, responseNotes, timezone }
      return rewarded(tables, uid, () => keepResponse(tables, fields, earlier))
    },

    deleteJournalResponse({ id }, caller) {
      const response = tables.journalResponses.get(id ?? 0)
      if (response?.uid !== caller.uid) throw refuse('This answer no longer exists.', Code.NotFound)
      tables.journalResponses.delete(id ?? 0)
      return {}
    },

    /** The responses of a person, or with `groupOrUser` also of a whole team. Both ends are days, written in UTC. */
    listJournalResponses({ groupId, groupOrUser, userId = 0, questionIds, ...request }, caller) {
      const mayAsk = groupOrUser
        ? coaches(caller, groupId)
        : userId === caller.uid || coaches(caller, groupId, userId)
      if (!mayAsk) throw refuse('Only coaches can view other athlete’s check-ins.')
      const start = timeOf(request.startTime)
      const isAsked = isWithin(dateAt(start), dateAt(timeOf(request.endTime)))
      const responsesOf = (uid: number) => {
        const user = nameOf(uid)
        return responsesSince(uid, start)
          .filter((response) => uid === caller.uid || response.groupId === groupId)
          .filter((response) => isAsked(checkedInOn(response)))
          .filter(({ questionId = 0 }) => questionIds.length === 0 || questionIds.includes(questionId))
          .map((response) => ({ response, user }))
      }
      if (!groupOrUser) return { questionIds, responses: responsesOf(userId) }
      return { questionIds, ...ofTeam(groupId, request.pageToken, responsesOf) }
    },

    /** One summary for each person and day, with the last response to each question. Both ends are times of their days. */
    listJournalResponsesSummary({ groupId, questionIds, userId, timezoneOffset, ...request }, caller) {
      requireRole(tables, caller, groupId)
      const only = coaches(caller, groupId, userId) ? userId : caller.uid
      const [start, end] = [timeOf(request.startTime), timeOf(request.endTime)]
      const isAsked = isWithin(dateAt(start, timezoneOffset), dateAt(end, timezoneOffset))
      const checkInsOf = (uid: number) => {
        const checkIns = new Map<CalendarDate, Map<number, JournalResponse>>()
        for (const response of responsesSince(uid, start)) {
          const { questionId = 0 } = response
          if (response.groupId !== groupId || !questionIds.includes(questionId)) continue
          const date = checkedInOn(response)
          if (!isAsked(date)) continue
          const checkIn = checkIns.get(date) ?? new Map()
          checkIns.set(date, checkIn.set(questionId, response))
        }
        const user = nameOf(uid)
        return Array.from(checkIns, ([date, checkIn], index) => {
          const given = [...checkIn.values()]
          const userResponses = given.map(({ questionId, response }) => ({ questionId, response }))
          const response = { uid, createdAt: given[0]?.createdAt, date: dateOf(date), userResponses }
          // A large team has thousands: the first of somebody's says whose they are.
          return { user: index === 0 ? user : undefined, response }
        })
      }
      return only === undefined
        ? ofTeam(groupId, request.pageToken, checkInsOf)
        : { responses: checkInsOf(only) }
    },
  }
})

const isWithin = (first: CalendarDate, last: CalendarDate) => (date: CalendarDate) =>
  first <= date && date <= last

/** Keeps a response, given now: a new one, or in place of an earlier one, whose day it stays on. */
export function keepResponse(
  { journalResponses }: Tables,
  fields: MessageInitShape<typeof JournalResponseSchema>,
  earlier?: JournalResponse,
): JournalResponse {
  const updatedAt = timestampFromMs(now())
  const { id = journalResponses.nextId(), createdAt = updatedAt } = earlier ?? {}
  const { timezone } = earlier ?? fields
  const response = create(JournalResponseSchema, { ...fields, id, createdAt, updatedAt, timezone })
  journalResponses.put(id, response)
  return response
}

import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs, timestampMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type JournalResponse,
  JournalResponseSchema,
  JournalResponses,
} from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { isToday } from '../../src/lib/dates'
import { now } from '../../src/lib/now'
import { levelOf, membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { campaignsFor } from './campaignPoints'
import { daysIn, questions } from './journalQuestions'

/** What people answer in their daily check-in is for themselves and for the coaches of the team they answered in. */
export const journalResponses = service(JournalResponses, ({ tables }) => {
  const coaches = (caller: Caller, groupId: number | undefined) =>
    levelOf(membershipIn(tables, caller.uid, groupId)?.role) >= levelOf(MembershipRole.COACH)

  /** While a campaign runs, the first answer of a day earns points. */
  function pointsOf(uid: number, groupId: number | undefined) {
    const time = now()
    const campaign = campaignsFor(tables, groupId).find(
      ({ start, end }) => start && end && timestampMs(start) <= time && time < timestampMs(end),
    )
    const isFirst = !tables.journalResponses
      .all()
      .some((other) => other.uid === uid && other.createdAt && isToday(timestampMs(other.createdAt)))
    return isFirst ? campaign?.rules?.checkInPoints : undefined
  }

  function personOf(uid: number | undefined) {
    const { firstName, lastName, image } = tables.users.get(uid ?? 0) ?? {}
    return { uid, firstName, lastName, image }
  }

  return {
    createJournalResponse({ groupId, questionId, response, responseNotes, timezone }, caller) {
      if (groupId !== undefined) requireRole(tables, caller, groupId)
      const question = questions.find(({ id }) => id === questionId)
      if (!question) throw refuse('This question is no longer asked.', Code.NotFound)
      if (!question.choices.some(({ value }) => value === response))
        throw refuse('Please pick one of the answers.', Code.InvalidArgument)
      const { uid } = caller
      const points = pointsOf(uid, groupId)
      return addResponse(tables, { uid, groupId, questionId, response, responseNotes, timezone, points })
    },

    deleteJournalResponse({ id }, caller) {
      const response = tables.journalResponses.get(id ?? 0)
      if (response?.uid !== caller.uid) throw refuse('This answer no longer exists.', Code.NotFound)
      tables.journalResponses.delete(id ?? 0)
      return {}
    },

    /** Those of a person, or with `groupOrUser` those of a whole team too. Both ends are days, written in UTC. */
    listJournalResponses({ groupId, groupOrUser, userId, questionIds, ...request }, caller) {
      if ((groupOrUser || userId !== caller.uid) && !coaches(caller, groupId))
        throw refuse('Only coaches can view other athlete’s check-ins.')
      const day = daysIn(request.timezoneOffset)
      const [first, last] = [daysIn()(request.startTime), daysIn()(request.endTime)]
      const isAsked = (response: JournalResponse) => {
        if (response.uid === userId) return userId === caller.uid || response.groupId === groupId
        return groupOrUser === true && response.groupId === groupId
      }
      const found = tables.journalResponses
        .all()
        .filter(
          (response) =>
            isAsked(response) &&
            day(response.createdAt) >= first &&
            day(response.createdAt) <= last &&
            (questionIds.length === 0 || questionIds.includes(response.questionId ?? 0)),
        )
      return { questionIds, responses: found.map((response) => ({ response, user: personOf(response.uid) })) }
    },

    /** One summary for each person and day, with the last answer to each question. */
    listJournalResponsesSummary({ groupId, questionIds, userId, ...request }, caller) {
      requireRole(tables, caller, groupId)
      const all = coaches(caller, groupId)
      const day = daysIn(request.timezoneOffset)
      const [start, end] = [request.startTime, request.endTime].map((time) => (time ? timestampMs(time) : 0))
      const checkIns = new Map<string, JournalResponse[]>()
      for (const response of tables.journalResponses.all()) {
        const { uid, createdAt, questionId = 0 } = response
        const time = createdAt ? timestampMs(createdAt) : 0
        if (response.groupId !== groupId || time < (start ?? 0) || time > (end ?? 0)) continue
        if (!questionIds.includes(questionId) || (userId !== undefined && uid !== userId)) continue
        if (!all && uid !== caller.uid) continue
        const key = `${uid} ${day(createdAt)}`
        const others = checkIns.get(key)?.filter((other) => other.questionId !== questionId) ?? []
        checkIns.set(key, [...others, response])
      }
      return {
        responses: [...checkIns.values()].map((userResponses) => {
          const { uid, createdAt } = userResponses[0] ?? {}
          const answers = userResponses.map(({ questionId, response }) => ({ questionId, response }))
          return { user: personOf(uid), response: { uid, createdAt, userResponses: answers } }
        }),
      }
    },
  }
})

/** Keeps an answer, given now. */
export function addResponse(
  { journalResponses }: Tables,
  fields: MessageInitShape<typeof JournalResponseSchema>,
): JournalResponse {
  const id = journalResponses.nextId()
  const createdAt = timestampFromMs(now())
  const response = create(JournalResponseSchema, fields)
  Object.assign(response, { id, createdAt, updatedAt: createdAt })
  journalResponses.put(id, response)
  return response
}

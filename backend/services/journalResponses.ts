import { create, type MessageInitShape } from '@bufbuild/protobuf'
import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { Code } from '@connectrpc/connect'
import {
  type JournalResponse,
  JournalResponseSchema,
  JournalResponses,
} from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { type User, UserSchema } from '../../protocol/gen/halvex/app/v3/users_pb'
import { now } from '../../src/lib/now'
import { dateIn, timeOf } from '../dates'
import { levelOf, membershipIn, refuse, requireRole } from '../rights'
import { type Caller, service } from '../service'
import type { Tables } from '../tables'
import { rewarded } from './campaignPoints'
import { daysIn, questions } from './journalQuestions'

/** What people answer in their daily check-in is for themselves and for the coaches of the team they answered in. */
export const journalResponses = service(JournalResponses, ({ tables }) => {
  const coaches = (caller: Caller, groupId: number | undefined) =>
    levelOf(membershipIn(tables, caller.uid, groupId)?.role) >= levelOf(MembershipRole.COACH)

  /** Names people on their answers, each made once. */
  function createNames() {
    const names = new Map<number, User>()
    return (uid = 0) => {
      const { firstName, lastName, image } = tables.users.get(uid) ?? {}
      const name = names.get(uid) ?? create(UserSchema, { uid, firstName, lastName, image })
      names.set(uid, name)
      return name
    }
  }

  return {
    /** A second answer to a question on the same day replaces the first. */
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
        .find((one) => one.questionId === questionId && dateIn(one.timezone, timeOf(one.createdAt)) === today)
      const answer = { uid, groupId, questionId, response, responseNotes, timezone }
      return rewarded(tables, uid, () => keepResponse(tables, answer, earlier))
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
      const own = tables.journalResponses.by('uid', userId)
      const asked = groupOrUser
        ? [...tables.journalResponses.by('groupId', groupId), ...own.filter((one) => one.groupId !== groupId)]
        : own
      const day = daysIn(request.timezoneOffset)
      const [first, last] = [daysIn()(request.startTime), daysIn()(request.endTime)]
      const found = asked.filter((response) => {
        const isTheirs = response.uid === caller.uid || response.groupId === groupId
        const date = day(response.createdAt)
        return isTheirs && first <= date && date <= last && isAbout(questionIds, response)
      })
      const nameOf = createNames()
      return { questionIds, responses: found.map((response) => ({ response, user: nameOf(response.uid) })) }
    },

    /** One summary for each person and day, with the last answer to each question. */
    listJournalResponsesSummary({ groupId, questionIds, userId, ...request }, caller) {
      requireRole(tables, caller, groupId)
      const seesAll = coaches(caller, groupId)
      const day = daysIn(request.timezoneOffset)
      const [start, end] = [timeOf(request.startTime), timeOf(request.endTime)]
      const checkIns = new Map<string, Map<number | undefined, JournalResponse>>()
      for (const response of tables.journalResponses.by('groupId', groupId)) {
        const { uid, createdAt, questionId } = response
        const time = timeOf(createdAt)
        if (time < start || time > end || !questionIds.includes(questionId ?? 0)) continue
        if ((userId !== undefined && uid !== userId) || (!seesAll && uid !== caller.uid)) continue
        const key = `${uid} ${day(createdAt)}`
        const answers = checkIns.get(key) ?? new Map()
        checkIns.set(key, answers.set(questionId, response))
      }
      const nameOf = createNames()
      return {
        responses: [...checkIns.values()].map((answers) => {
          const given = [...answers.values()]
          const { uid, createdAt } = given[0] ?? {}
          const userResponses = given.map(({ questionId, response }) => ({ questionId, response }))
          return { user: nameOf(uid), response: { uid, createdAt, userResponses } }
        }),
      }
    },
  }
})

const isAbout = (questionIds: readonly number[], { questionId = 0 }: JournalResponse) =>
  questionIds.length === 0 || questionIds.includes(questionId)

/** Keeps an answer, given now: a new one, or in place of an earlier one. */
export function keepResponse(
  { journalResponses }: Tables,
  fields: MessageInitShape<typeof JournalResponseSchema>,
  earlier?: JournalResponse,
): JournalResponse {
  const updatedAt = timestampFromMs(now())
  const { id = journalResponses.nextId(), createdAt = updatedAt } = earlier ?? {}
  const response = create(JournalResponseSchema, { ...fields, id, createdAt, updatedAt })
  journalResponses.put(id, response)
  return response
}

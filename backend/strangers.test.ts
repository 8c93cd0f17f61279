import {
  create,
  type DescField,
  type DescMethodUnary,
  type MessageInitShape,
  ScalarType,
  toJsonString,
} from '@bufbuild/protobuf'
import { MethodOptions_IdempotencyLevel, timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient, createConnectRouter } from '@connectrpc/connect'
import { afterEach, expect, test } from 'vitest'
import { Announcements } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { CalendarEntries } from '../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { CampaignSchema } from '../protocol/gen/halvex/app/v3/campaigns_pb'
import { Chats } from '../protocol/gen/halvex/app/v3/chats_pb'
import { Comments } from '../protocol/gen/halvex/app/v3/comments_pb'
import { Groups } from '../protocol/gen/halvex/app/v3/groups_pb'
import { JournalResponses } from '../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Lineups } from '../protocol/gen/halvex/app/v3/lineups_pb'
import { Memberships } from '../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../protocol/gen/halvex/app/v3/messages_pb'
import { Notes } from '../protocol/gen/halvex/app/v3/notes_pb'
import { NotificationTokens } from '../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { Report_Type, Reports } from '../protocol/gen/halvex/app/v3/reports_pb'
import { Squads } from '../protocol/gen/halvex/app/v3/squads_pb'
import { Users } from '../protocol/gen/halvex/app/v3/users_pb'
import { Workouts } from '../protocol/gen/halvex/app/v3/workouts_pb'
import { now, setNow } from '../src/lib/now'
import { day, hour } from '../src/lib/spans'
import { createTestBackend } from '../src/testing/backend'
import { routesOf } from './services'

afterEach(() => setNow())

const secret = 'Between us'
const isAboutTeam = new RegExp(`${secret}|"(uid|groupId)":1\\b`)

/** A team in which there is one of everything, each with the number 1. */
async function startTeam() {
  setNow(now())
  const backend = await createTestBackend()
  const signed = (sub: string) => ({ headers: { authorization: `Bearer ${backend.tokens.sign({ sub })}` } })
  const call = <Service extends Parameters<typeof createClient>[0]>(service: Service) =>
    createClient(service, backend.transport)
  const ann = signed(backend.add(secret).firebaseUid)
  const cas = signed(backend.add(`${secret}, too`, 'COACH').firebaseUid)
  const inTeam = { groupId: 1 }
  const [start, end] = [timestampFromMs(now()), timestampFromMs(now() + hour)]
  const row = { name: secret, activity: 1, workoutType: 1, meters: 2000 }
  const content = { case: 'plain', value: {} } as const
  const rules = { checkInPoints: 5 }
  backend.tables.campaigns.put(1, create(CampaignSchema, { id: 1, start, end, rules }))
  await call(Announcements).createAnnouncement({ ...inTeam, message: secret, content }, ann)
  await call(Comments).createComment({ announcementId: 1, text: secret }, ann)
  await call(Chats).listChats(inTeam, ann)
  await call(Messages).createMessage({ chatId: 1, text: secret }, ann)
  await call(CalendarEntries).createCalendarEntryWithWorkoutSpec(
    { ...inTeam, title: secret, start, end, ...row },
    ann,
  )
  await call(Workouts).createWorkout({ groupIds: [1], workingSeconds: 400, calendarId: 1, ...row }, ann)
  await call(Notes).createNote({ ...inTeam, userId: 1, note: secret }, cas)
  const response = { ...inTeam, questionId: 1, response: 1, responseNotes: secret }
  await call(JournalResponses).createJournalResponse(response, ann)
  await call(Squads).createSquad({ ...inTeam, name: secret }, cas)
  await call(Memberships).createSquadMembership({ squadId: 1, userId: 1 }, cas)
  await call(Lineups).createLineup({ ...inTeam, name: secret }, cas)
  await call(Reports).createReport({ type: Report_Type.USER, reportedId: 1, reason: secret }, cas)
  await call(NotificationTokens).createNotificationToken({ token: secret }, cas)

  const eve = signed('stranger')
  await call(Users).createUser({ firstName: 'Eve' }, eve)
  await call(Groups).createGroup({ name: 'Runners', join: true }, eve)
  const router = createConnectRouter()
  routesOf(backend)(router)
  return { ...backend, cas, eve, methods: router.handlers.map(({ method }) => method as DescMethodUnary) }
}

/** Names whatever has the number 1, at times around today. What changes something also has texts, and names a field. */
function requestFor({ input }: DescMethodUnary, changed?: DescField) {
  const [yesterday, tomorrow] = [timestampFromMs(now() - day), timestampFromMs(now() + day)]
  const times: Record<string, unknown> = {
    startTime: yesterday,
    start: yesterday,
    anchorDate: timestampFromMs(now()),
    end: tomorrow,
    endTime: tomorrow,
  }
  const request: Record<string, unknown> = {}
  for (const field of input.fields) {
    const { localName, fieldKind, scalar } = field
    if (scalar === ScalarType.INT32 && /(id|uid|user)s?$/i.test(localName))
      request[localName] = fieldKind === 'list' ? [1] : 1
    else if (fieldKind === 'message') request[localName] = times[localName]
    else if (changed && scalar === ScalarType.STRING && !/timezone|idempotencyKey/.test(localName))
      request[localName] = 'Hacked'
    else if (changed && fieldKind === 'enum') request[localName] = 1
  }
  if (changed) request.updateMask = { paths: [changed.localName] }
  return create(input, request as MessageInitShape<typeof input>)
}

test('whoever isn’t in a team reads and changes nothing of it, whatever they try', async () => {
  const backend = await startTeam()
  const { methods } = backend
  const reads = ({ idempotency }: DescMethodUnary) =>
    idempotency === MethodOptions_IdempotencyLevel.NO_SIDE_EFFECTS
  const ask = async (
    { headers }: typeof backend.cas,
    method: DescMethodUnary,
    changed?: DescField,
    fields: object = {},
  ) => {
    const request = { ...requestFor(method, changed), ...fields }
    const answer = backend.transport.unary(method, undefined, undefined, headers, request)
    return answer.then(({ message }) => toJsonString(method.output, message)).catch(() => '')
  }
  /** What somebody is told of the team, by method. */
  async function told(as: typeof backend.cas) {
    const answers: Record<string, string> = {}
    for (const method of methods.filter(reads)) {
      // Whoever names no team may be told of people all the same.
      const answer = (await ask(as, method)) + (await ask(as, method, undefined, { groupId: undefined }))
      if (isAboutTeam.test(answer)) answers[method.name] = answer
    }
    return answers
  }
  /** Tries to change each field of everything, and returns how many methods did something. */
  async function change(as: typeof backend.cas) {
    const done = new Set<string>()
    const isLast = ({ name }: DescMethodUnary) => /^(Delete|Remove|End)/.test(name)
    const changing = methods.filter((method) => !reads(method))
    for (const method of changing.sort((one, other) => Number(isLast(one)) - Number(isLast(other))))
      for (const field of method.input.fields) if (await ask(as, method, field)) done.add(method.name)
    return done.size
  }
  const before = await told(backend.cas)
  expect(await told(backend.eve)).toEqual({})
  await change(backend.eve)
  expect(await told(backend.cas)).toEqual(before)

  // What a coach is told and can do shows that the tries are good ones.
  expect(Object.keys(before).length).toBeGreaterThan(25)
  expect(await change(backend.cas)).toBeGreaterThan(35)
})

test('a new record has each text that it was given', async () => {
  const { cas, transport, methods } = await startTeam()
  const missing: string[] = []
  // The coach has a user already.
  const creations = methods.filter(({ name }) => name.startsWith('Create') && name !== 'CreateUser')
  for (const method of creations) {
    const { input, output } = method
    const request = requestFor(method, input.fields[0])
    const answer = await transport
      .unary(method, undefined, undefined, cas.headers, request)
      .then(({ message }) => toJsonString(output, message))
      .catch(() => '')
    // Some answer with the record itself, others with what has it.
    const known = [output, ...output.fields.flatMap(({ message }) => message ?? [])]
    for (const { localName, jsonName, fieldKind } of input.fields) {
      const isText = fieldKind === 'scalar' && Object(request)[localName] === 'Hacked'
      const isKept = !isText || answer.includes(`"${jsonName}":"Hacked"`)
      if (answer && !isKept && known.some(({ field }) => field[localName]))
        missing.push(`${method.name}: ${localName}`)
    }
  }
  // Nobody sends this one.
  expect(missing).toEqual(['CreateMessage: data'])
})

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Availabilities, Availability_Type } from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntries } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Chat_Type, Chats } from '../../protocol/gen/halvex/app/v3/chats_pb'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Groups } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { JournalResponses } from '../../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Lineups } from '../../protocol/gen/halvex/app/v3/lineups_pb'
import { LoadManagement } from '../../protocol/gen/halvex/app/v3/load_management_pb'
import {
  Membership_Type,
  Memberships,
  MembershipRole as Role,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../../protocol/gen/halvex/app/v3/messages_pb'
import { Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { Users } from '../../protocol/gen/halvex/app/v3/users_pb'
import { Workout_Activity, Workout_Type } from '../../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../../protocol/gen/halvex/app/v3/workouts_pb'
import { now } from '../../src/lib/now'
import { day } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { startMembership } from '../joining'
import { addAnnouncement } from './announcements'

test('nobody gives a role above their own, in a squad either', async () => {
  const backend = await createTestBackend()
  const as = { headers: { authorization: `Bearer ${backend.add('Cas', 'CAPTAIN').token}` } }
  const { uid: userId } = backend.add('Ann')
  const { id: squadId } = await createClient(Squads, backend.transport).createSquad(
    { groupId: 1, name: 'Novices' },
    as,
  )
  const memberships = createClient(Memberships, backend.transport)
  for (const role of [Role.COACH, Role.BOT, Role.NOT_SET, 99])
    await expect(memberships.createSquadMembership({ squadId, userId, role }, as)).rejects.toThrow('role')
  expect(await memberships.createSquadMembership({ squadId, userId }, as)).toMatchObject({
    role: Role.ATHLETE,
  })
})

test('chats are muted only when the mask says so; what is muted and unmuted at once stays muted', async () => {
  const backend = await createTestBackend()
  const { uid, token } = backend.add('Ann')
  const mute = async (muteChat: number[], unmuteChat: number[], paths: string[]) => {
    const request = { uid, muteChat, unmuteChat, updateMask: { paths } }
    const headers = { authorization: `Bearer ${token}` }
    return (await createClient(Users, backend.transport).updateUser(request, { headers })).settings
      ?.mutedChats
  }
  expect(await mute([5], [], ['mutedChats'])).toEqual([5])
  expect(await mute([6], [5], [])).toEqual([5])
  expect(await mute([5, 6], [5], ['mutedChats'])).toEqual([5, 6])
})

test('a profile has the address that its owner logs in with, and no other', async () => {
  const backend = await createTestBackend()
  const { uid, firebaseUid } = backend.add('Ann')
  const token = backend.tokens.sign({ sub: firebaseUid, email: 'ann@example.org' })
  const enter = (email: string) =>
    createClient(Users, backend.transport).updateUser(
      { uid, email, updateMask: { paths: ['email'] } },
      { headers: { authorization: `Bearer ${token}` } },
    )
  await expect(enter('coach@example.org')).rejects.toThrow('log in with')
  expect((await enter('Ann@example.org')).email).toBe('Ann@example.org')
})

test('a team admits only who found it by its code', async () => {
  const backend = await createTestBackend()
  const { uid, token } = backend.add('Stan')
  const as = { headers: { authorization: `Bearer ${token}` } }
  const memberships = createClient(Memberships, backend.transport)
  await memberships.endMembership({ id: 1 }, as)
  await expect(memberships.createGroupMembership({ groupId: 1 }, as)).rejects.toThrow('by its code')
  await createClient(Groups, backend.transport).searchGroup({ teamCode: 'row-team-one' }, as)
  expect(await memberships.createGroupMembership({ groupId: 1 }, as)).toMatchObject({
    uid,
    role: Role.ATHLETE,
  })
})

test('each is listed the team as they may see it, whoever asked before, and as it is now', async () => {
  const backend = await createTestBackend()
  const [coach, ann, ben] = [backend.add('Cas', 'COACH'), backend.add('Ann'), backend.add('Ben')]
  // What Ben is elsewhere is no matter here.
  const elsewhere = { parentId: 2, type: Membership_Type.GROUP, role: Role.COACH }
  startMembership(backend.tables, { uid: ben.uid, ...elsewhere })
  for (const user of backend.tables.users.all())
    backend.tables.users.put(user.uid ?? 0, { ...user, phone: '+15551234567' })
  const annFor = async ({ token }: typeof ann) => {
    const as = { headers: { authorization: `Bearer ${token}` } }
    const { users } = await createClient(Users, backend.transport).listUsers({ groupId: 1 }, as)
    const { phone, settings, squads } = users.find(({ uid }) => uid === ann.uid) ?? {}
    return [Boolean(phone), Boolean(settings), ...(squads ?? []).map(({ squadName }) => squadName)]
  }
  expect(await annFor(coach)).toEqual([true, false])
  expect(await annFor(ben)).toEqual([false, false])
  expect(await annFor(ann)).toEqual([true, true])

  const as = { headers: { authorization: `Bearer ${coach.token}` } }
  const { id: squadId } = await createClient(Squads, backend.transport).createSquad(
    { groupId: 1, name: 'Novices' },
    as,
  )
  const joining = { squadId, userId: ann.uid }
  await createClient(Memberships, backend.transport).createSquadMembership(joining, as)
  expect(await annFor(coach)).toEqual([true, false, 'Novices'])
  expect(await annFor(ben)).toEqual([false, false, 'Novices'])
})

test('who may do what with others’ things, as who they are now', async () => {
  const backend = await createTestBackend()
  const { tables, transport } = backend
  const call = <Service extends Parameters<typeof createClient>[0]>(service: Service) =>
    createClient(service, transport)
  const people = (['SUPPORTER', 'PARENT', 'ATHLETE', 'CAPTAIN', 'COACH'] as const).map((role) => ({
    name: role.toLowerCase(),
    ...backend.add(role, role),
  }))
  const former = { name: 'former coach', ...backend.add('Former', 'COACH') }
  const owner = { name: 'owner', ...backend.add('Ann') }
  const out = backend.add('Out')
  const options = ({ token }: { token: string }) => ({ headers: { authorization: `Bearer ${token}` } })
  const memberOf = ({ uid }: { uid: number }) => tables.memberships.by('uid', uid)[0]?.id
  const [ann, coach] = [options(owner), options(people[4] ?? owner)]
  const { uid } = owner
  const inTeam = { groupId: 1 }
  const mask = (...paths: string[]) => ({ updateMask: { paths } })
  const [start, end] = [timestampFromMs(now() - 30 * day), timestampFromMs(now() + 2 * day)]

  const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE }
  const log = (groupIds: number[], fields = {}) =>
    call(Workouts).createWorkout({ ...run, uid, groupIds, ...fields }, ann)
  const [shown, own] = [
    await log([1], { timestamp: start, meters: 5000, workingSeconds: 1800 }),
    await log([]),
  ]
  const content = { case: 'plain', value: {} } as const
  const write = () => addAnnouncement(tables, { uid, ...inTeam, message: 'Six?', content }).id
  const announcementId = write()
  const comment = async () => (await call(Comments).createComment({ announcementId, text: 'Six!' }, ann)).id
  const [teamChat, coachesChat] = (await call(Chats).listChats(inTeam, coach)).chats
  const say = async () => (await call(Messages).createMessage({ chatId: teamChat?.id, text: 'Hi' }, ann)).id
  const plan = async () => {
    const event = { ...inTeam, title: 'Practice', start: timestampFromMs(now() + day), end, timezone: 'UTC' }
    return (await call(CalendarEntries).createCalendarEntry(event, ann)).id
  }
  const calendarId = await plan()
  await call(Availabilities).updateAvailability(
    {
      id: tables.availabilities.by('calendarId', calendarId)[0]?.id,
      type: Availability_Type.UNAVAILABLE,
      reasonUnavailable: 'Exam',
      ...mask('type', 'reasonUnavailable'),
    },
    ann,
  )
  await call(JournalResponses).createJournalResponse({ ...inTeam, questionId: 1, response: 1 }, ann)
  await call(Memberships).endMembership({ id: memberOf(former) }, coach)

  type As = typeof ann
  /** Who is told nothing, may as little as who is refused. */
  const deeds: Readonly<Record<string, (as: As) => Promise<unknown>>> = {
    'read a post': (as) => call(Announcements).getAnnouncement({ id: announcementId }, as),
    'write one': (as) => call(Announcements).createAnnouncement({ ...inTeam, message: 'No', content }, as),
    'comment on it': (as) => call(Comments).createComment({ announcementId, text: 'Yes' }, as),
    'change a post': (as) =>
      call(Announcements).updateAnnouncement({ id: announcementId, message: 'No', ...mask('message') }, as),
    'change a comment': async (as) =>
      call(Comments).updateComment({ id: await comment(), text: 'No', ...mask('text') }, as),
    'change a message': async (as) =>
      call(Messages).updateMessage({ id: await say(), text: 'No', ...mask('text') }, as),
    'delete a post': (as) => call(Announcements).deleteAnnouncement({ id: write() }, as),
    'delete a comment': async (as) => call(Comments).deleteComment({ id: await comment() }, as),
    'delete a message': async (as) => call(Messages).removeMessage({ id: await say() }, as),
    'read what coaches say': (as) => call(Messages).listMessages({ chatId: coachesChat?.id }, as),

    'see a workout': (as) => call(Workouts).getWorkout({ id: shown.id }, as),
    async 'see one by its result'(as) {
      const { workouts } = await call(Workouts).getWorkoutsByBenchmark({ ...inTeam, userId: uid }, as)
      return workouts.filter(({ userWorkout, teamWorkout }) => userWorkout ?? teamWorkout)
    },
    'see one kept from the team': (as) => call(Workouts).getWorkout({ id: own.id }, as),
    'log one for them': (as) => call(Workouts).createWorkout({ ...run, uid }, as),
    'change their workout': (as) =>
      call(Workouts).updateWorkout({ id: shown.id, meters: 9, ...mask('meters') }, as),
    'delete a workout': async (as) => call(Workouts).deleteWorkout({ id: (await log([1])).id }, as),
    'delete one kept from the team': async (as) =>
      call(Workouts).deleteWorkout({ id: (await log([])).id }, as),
    async 'read how they feel'(as) {
      const asked = { ...inTeam, userId: uid, questionIds: [1], startTime: start, endTime: end }
      const { responses } = await call(JournalResponses).listJournalResponsesSummary(asked, as)
      return responses.filter(({ user }) => user?.uid === uid)
    },
    'read how reliable they are': async (as) =>
      (await call(Users).getUser({ uid, groupId: 1 }, as)).accountability ?? [],
    async 'read how ready they are'(as) {
      const asked = { ...inTeam, userIds: [uid], start, end }
      return (await call(LoadManagement).listLoadManagementEntries(asked, as)).userEntries
    },

    'see who comes': (as) => call(Availabilities).listAvailability({ calendarId }, as),
    async 'see why somebody doesn’t'(as) {
      const { items } = await call(Availabilities).listAvailability({ calendarId }, as)
      return items.filter(({ reasonUnavailable }) => reasonUnavailable)
    },
    'RSVP for them': (as) =>
      call(Availabilities).updateAvailability(
        { id: tables.availabilities.by('calendarId', calendarId)[0]?.id, ...mask() },
        as,
      ),
    'move an event': (as) => call(CalendarEntries).updateCalendarEntry({ id: calendarId, ...mask() }, as),
    'delete an event': async (as) => call(CalendarEntries).deleteCalendarEntry({ id: await plan() }, as),

    'see the line-ups': (as) => call(Lineups).listLineups(inTeam, as),
    'make a squad': (as) => call(Squads).createSquad({ ...inTeam, name: 'Novices' }, as),
    'make a chat': (as) => call(Chats).createChat({ ...inTeam, type: Chat_Type.USER, users: [uid] }, as),
    'change a profile': (as) => call(Users).updateUser({ uid, bio: 'No', ...mask('bio') }, as),
    'change what they are told of': (as) =>
      call(Users).updateUser({ uid, notificationsOptIn: true, ...mask('notificationsOptIn') }, as),
    'change the team': (as) => call(Groups).updateGroup({ id: 1, ...mask() }, as),
    'give a role': (as) =>
      call(Memberships).updateMembership({ id: memberOf(owner), role: Role.ATHLETE, ...mask('role') }, as),
    'remove somebody': (as) => call(Memberships).endMembership({ id: memberOf(out) }, as),
  }
  const everybody = [...people, owner, former]
  const allowed: Record<string, string> = {}
  for (const [deed, act] of Object.entries(deeds)) {
    const done = await Promise.all(
      everybody.map((one) =>
        act(options(one)).then(
          (told) => (Array.isArray(told) && told.length === 0 ? [] : one.name),
          () => [],
        ),
      ),
    )
    allowed[deed] = done.flat().join(' ')
  }
  expect(allowed).toEqual({
    'read a post': 'parent athlete captain coach owner',
    'write one': 'parent athlete captain coach owner',
    'comment on it': 'parent athlete captain coach owner',
    'change a post': 'owner',
    'change a comment': 'owner',
    'change a message': 'owner',
    'delete a post': 'captain coach owner',
    'delete a comment': 'captain coach owner',
    'delete a message': 'captain coach owner',
    'read what coaches say': 'coach',
    'see a workout': 'parent athlete captain coach owner',
    'see one by its result': 'parent athlete captain coach owner',
    'see one kept from the team': 'coach owner',
    'log one for them': 'parent athlete captain coach owner',
    'change their workout': 'owner',
    'delete a workout': 'captain coach owner',
    'delete one kept from the team': 'coach owner',
    'read how they feel': 'coach owner',
    'read how reliable they are': 'parent athlete captain coach owner',
    'read how ready they are': 'coach owner',
    'see who comes': 'supporter parent athlete captain coach owner',
    'see why somebody doesn’t': 'parent athlete captain coach owner',
    'RSVP for them': 'captain coach owner',
    'move an event': 'captain coach owner',
    'delete an event': 'captain coach owner',
    'see the line-ups': 'captain coach',
    'make a squad': 'captain coach',
    'make a chat': 'coach',
    'change a profile': 'coach owner',
    'change what they are told of': 'owner',
    'change the team': 'coach',
    'give a role': 'captain coach',
    'remove somebody': 'coach',
  })
  // A coach reads nothing of whom the team has lost.
  await call(Memberships).endMembership({ id: memberOf(owner) }, coach)
  for (const deed of ['read how they feel', 'read how ready they are'])
    expect(await deeds[deed]?.(coach)).toEqual([])
})

test('a team with people in it keeps a coach, and a founder who was removed changes it no more', async () => {
  const backend = await createTestBackend()
  const options = ({ token }: { token: string }) => ({ headers: { authorization: `Bearer ${token}` } })
  const [eve, cas] = [backend.add('Eve'), backend.add('Cas')]
  const groups = createClient(Groups, backend.transport)
  const memberships = createClient(Memberships, backend.transport)
  const founding = { name: 'Sculls', teamCode: 'sculls', join: true }
  const { id: parentId = 0 } = await groups.createGroup(founding, options(eve))
  const role = async (userId: number, role: Role, by: typeof eve) => {
    const { membership } = await memberships.searchMembership({ parentId, userId }, options(by))
    return memberships.updateMembership(
      { id: membership?.id, role, updateMask: { paths: ['role'] } },
      options(by),
    )
  }
  const leave = async ({ uid: userId }: typeof eve, by: typeof eve) => {
    const { membership } = await memberships.searchMembership({ parentId, userId }, options(by))
    return memberships.endMembership({ id: membership?.id }, options(by))
  }
  startMembership(backend.tables, { uid: cas.uid, parentId, type: Membership_Type.GROUP, role: Role.ATHLETE })
  await expect(role(eve.uid, Role.ATHLETE, eve)).rejects.toThrow('Make somebody else a coach first.')
  await expect(leave(eve, eve)).rejects.toThrow('Make somebody else a coach first.')
  // Squads do without, and their numbers are those of other teams.
  const { id: squadId } = await createClient(Squads, backend.transport).createSquad(
    { groupId: parentId, name: 'Pair' },
    options(eve),
  )
  for (const userId of [eve.uid, cas.uid]) {
    const { id } = await memberships.createSquadMembership({ squadId, userId }, options(eve))
    await memberships.endMembership({ id }, options(eve))
  }
  await role(cas.uid, Role.COACH, eve)
  // Another team that is to have the same code gets one of its own.
  const { teamCode } = await groups.createGroup({ ...founding, name: 'Scullers' }, options(cas))
  expect(teamCode).not.toBe(founding.teamCode)
  await leave(eve, cas)
  await groups.createGroup({ ...founding, name: 'Hacked' }, options(eve))
  expect(backend.tables.groups.get(parentId)?.name).toBe('Sculls')
  // The last one may leave, though they are the only coach.
  await leave(cas, cas)
})

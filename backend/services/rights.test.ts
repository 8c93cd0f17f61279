import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Announcements } from '../../protocol/gen/halvex/app/v3/announcements_pb'
import { Availabilities, Availability_Type } from '../../protocol/gen/halvex/app/v3/availabilities_pb'
import { CalendarEntries } from '../../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Comments } from '../../protocol/gen/halvex/app/v3/comments_pb'
import { Groups } from '../../protocol/gen/halvex/app/v3/groups_pb'
import {
  Membership_Type,
  Memberships,
  MembershipRole as Role,
} from '../../protocol/gen/halvex/app/v3/memberships_pb'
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
  const people = (['SUPPORTER', 'PARENT', 'ATHLETE', 'CAPTAIN', 'COACH'] as const).map((role) => ({
    name: role.toLowerCase(),
    ...backend.add(role, role),
  }))
  const former = { name: 'former coach', ...backend.add('Former', 'COACH') }
  const [ann, out] = [backend.add('Ann'), backend.add('Out')]
  const options = ({ token }: { token: string }) => ({ headers: { authorization: `Bearer ${token}` } })
  const memberOf = ({ uid }: { uid: number }) => tables.memberships.by('uid', uid)[0]?.id
  const coach = options(people[4] ?? ann)

  const row = { activity: Workout_Activity.ROWING_MACHINE, workoutType: Workout_Type.SINGLE_DISTANCE }
  const log = (groupIds: number[]) =>
    createClient(Workouts, transport).createWorkout({ ...row, uid: ann.uid, groupIds }, options(ann))
  const [shown, own] = [await log([1]), await log([])]
  const content = { case: 'plain', value: {} } as const
  const write = () => addAnnouncement(tables, { uid: ann.uid, groupId: 1, message: 'Six?', content }).id
  const post = write()
  const [start, end] = [timestampFromMs(now() + day), timestampFromMs(now() + 2 * day)]
  const { id: calendarId } = await createClient(CalendarEntries, transport).createCalendarEntry(
    { groupId: 1, title: 'Practice', start, end, timezone: 'UTC' },
    coach,
  )
  await createClient(Availabilities, transport).createAvailability(
    { calendarId, type: Availability_Type.UNAVAILABLE, reasonUnavailable: 'Exam' },
    options(ann),
  )
  await createClient(Memberships, transport).endMembership({ id: memberOf(former) }, coach)

  type As = ReturnType<typeof options>
  const deeds: Readonly<Record<string, (as: As) => Promise<unknown>>> = {
    'read a post': (as) => createClient(Announcements, transport).getAnnouncement({ id: post }, as),
    'comment on it': (as) =>
      createClient(Comments, transport).createComment({ announcementId: post, text: 'Yes' }, as),
    'see a workout': (as) => createClient(Workouts, transport).getWorkout({ id: shown.id }, as),
    'see one kept from the team': (as) => createClient(Workouts, transport).getWorkout({ id: own.id }, as),
    'see who comes': (as) => createClient(Availabilities, transport).listAvailability({ calendarId }, as),
    async 'see why somebody doesn’t'(as) {
      const { items } = await createClient(Availabilities, transport).listAvailability({ calendarId }, as)
      if (!items.some(({ reasonUnavailable }) => reasonUnavailable)) throw new Error('No reason')
    },
    'delete a post': (as) => createClient(Announcements, transport).deleteAnnouncement({ id: write() }, as),
    'change the team': (as) =>
      createClient(Groups, transport).updateGroup({ id: 1, updateMask: { paths: [] } }, as),
    'remove somebody': (as) => createClient(Memberships, transport).endMembership({ id: memberOf(out) }, as),
  }
  const allowed: Record<string, string> = {}
  for (const [deed, act] of Object.entries(deeds)) {
    const done = await Promise.allSettled(
      [...people, former].map((one) => act(options(one)).then(() => one.name)),
    )
    allowed[deed] = done.flatMap((one) => (one.status === 'fulfilled' ? one.value : [])).join(' ')
  }
  expect(allowed).toEqual({
    'read a post': 'parent athlete captain coach',
    'comment on it': 'parent athlete captain coach',
    'see a workout': 'parent athlete captain coach',
    'see one kept from the team': 'coach',
    'see who comes': 'supporter parent athlete captain coach',
    'see why somebody doesn’t': 'parent athlete captain coach',
    'delete a post': 'captain coach',
    'change the team': 'coach',
    'remove somebody': 'coach',
  })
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
  await role(cas.uid, Role.COACH, eve)
  await leave(eve, cas)
  await groups.createGroup({ ...founding, name: 'Hacked' }, options(eve))
  expect(backend.tables.groups.get(parentId)?.name).toBe('Sculls')
  // Nobody is left behind.
  await leave(cas, cas)
})

import { timestampFromMs, timestampNow } from '@bufbuild/protobuf/wkt'
import { createClient } from '@connectrpc/connect'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Announcements } from '../protocol/gen/halvex/app/v3/announcements_pb'
import { CalendarEntries } from '../protocol/gen/halvex/app/v3/calendar_entries_pb'
import { Chat_Type, Chats } from '../protocol/gen/halvex/app/v3/chats_pb'
import { Comments } from '../protocol/gen/halvex/app/v3/comments_pb'
import { Feed } from '../protocol/gen/halvex/app/v3/feed_pb'
import { Groups } from '../protocol/gen/halvex/app/v3/groups_pb'
import { Integration_Type } from '../protocol/gen/halvex/app/v3/integration_type_pb'
import { JournalResponses } from '../protocol/gen/halvex/app/v3/journal_responses_pb'
import { Likes } from '../protocol/gen/halvex/app/v3/likes_pb'
import { Lineup_BoatType, Lineups } from '../protocol/gen/halvex/app/v3/lineups_pb'
import { LinkData_LinkPath, Links } from '../protocol/gen/halvex/app/v3/links_pb'
import {
  Membership_Type,
  Memberships,
  Membership_ReasonInactive as Reason,
  MembershipRole as Role,
} from '../protocol/gen/halvex/app/v3/memberships_pb'
import { Messages } from '../protocol/gen/halvex/app/v3/messages_pb'
import { Notes } from '../protocol/gen/halvex/app/v3/notes_pb'
import { NotificationTokens } from '../protocol/gen/halvex/app/v3/notification_tokens_pb'
import { Notifications } from '../protocol/gen/halvex/app/v3/notifications_pb'
import { Squads } from '../protocol/gen/halvex/app/v3/squads_pb'
import { Users } from '../protocol/gen/halvex/app/v3/users_pb'
import { Workout_Activity, Workout_Type } from '../protocol/gen/halvex/app/v3/workout_records_pb'
import { Workouts } from '../protocol/gen/halvex/app/v3/workouts_pb'
import { now, setNow } from '../src/lib/now'
import { day } from '../src/lib/spans'
import { createTestBackend, type TestBackend } from '../src/testing/backend'
import { waitUntil } from '../src/testing/waiting'
import type { StoredFile } from './files/content'
import { createConnections } from './integrations/connections'
import { addressBehind } from './invitationLinks'
import { startMembership } from './joining'
import { tidyUp } from './leftovers'

const groupId = 1
const teamCode = 'row-team-one'
let backend: TestBackend
const call = <Service extends Parameters<typeof createClient>[0]>(service: Service) =>
  createClient(service, backend.transport)

beforeEach(async () => {
  backend = await createTestBackend()
})
afterEach(() => setNow())

function addMember(name: string, role?: 'COACH') {
  const { uid, token } = backend.add(name, role)
  return { uid, as: { headers: { authorization: `Bearer ${token}` } } }
}

/** Somebody who has an identity, and nothing else yet. */
const newcomer = (name: string) => ({
  headers: { authorization: `Bearer ${backend.tokens.sign({ sub: name })}` },
})

test('the life of a member: join, chat, row in a boat, be removed, come back, delete the account', async () => {
  const [cas, ann, ben] = [addMember('Cas', 'COACH'), addMember('Ann'), addMember('Ben')]
  const team = async () =>
    (await call(Users).listUsers({ groupId }, cas.as)).users.map((one) => one.firstName)
  const chatNames = async (as: typeof cas.as) =>
    (await call(Chats).listChats({ groupId }, as)).chats.flatMap(({ name }) => name ?? [])
  const said = async (chatId: number | undefined, as = cas.as) => {
    const { messages, replies } = await call(Messages).listMessages({ chatId }, as)
    return [...messages, ...replies].map(({ text }) => text)
  }

  // Joins with the sign-up, in front of everybody.
  const robin = newcomer('Robin')
  await call(Groups).searchGroup({ teamCode }, robin)
  const { uid = 0 } = await call(Users).createUser({ firstName: 'Robin', groupId }, robin)
  expect(await team()).toEqual(['Cas', 'Ann', 'Ben', 'Robin'])
  const [teamChat] = (await call(Chats).listChats({ groupId }, ann.as)).chats
  expect(await said(teamChat?.id, ann.as)).toEqual(['joined the team'])

  // Takes part in everything.
  const selection = await call(Chats).createChat(
    { type: Chat_Type.USER, groupId, name: 'Selection', users: [uid, ann.uid, ben.uid] },
    cas.as,
  )
  const chatId = selection.id
  const question = await call(Messages).createMessage({ chatId, text: 'Who is in?' }, robin)
  await call(Messages).createMessage({ chatId, text: 'Me!', replyTo: question.id }, ann.as)
  const { id: boat } = await call(Lineups).createLineup(
    { groupId, boatType: Lineup_BoatType.DOUBLE_SCULL },
    cas.as,
  )
  await call(Lineups).moveAthleteInLineup({ groupId, athleteId: uid, endLineupId: boat, endIndex: 0 }, cas.as)
  const seats = async () =>
    (await call(Lineups).listLineups({ groupId }, cas.as)).lineups.map((lineup) =>
      lineup.uids.map(({ value }) => value),
    )
  expect(await seats()).toEqual([[uid, undefined]])
  const row = {
    activity: Workout_Activity.ROWING_ON_WATER,
    workoutType: Workout_Type.SINGLE_DISTANCE,
    meters: 2000,
  }
  const together = await call(Workouts).createWorkout(
    { ...row, groupIds: [groupId], uid: ann.uid, sharedWith: [uid] },
    ann.as,
  )
  const post = await call(Announcements).createAnnouncement(
    { groupId, message: 'Sunday?', content: { case: 'plain', value: {} } },
    ann.as,
  )
  const comment = await call(Comments).createComment({ announcementId: post.id, text: 'Yes' }, robin)
  await call(Comments).createComment(
    { announcementId: post.id, text: 'Then me too', replyTo: comment.id },
    ben.as,
  )

  const response = { groupId, questionId: 1, response: 1, timezone: 'UTC' }
  await call(JournalResponses).createJournalResponse(response, robin)
  const checkIns = async () => {
    const asked = { groupId, userId: uid, startTime: timestampFromMs(0), endTime: timestampNow() }
    return (await call(JournalResponses).listJournalResponses(asked, cas.as)).responses.length
  }
  expect(await checkIns()).toBe(1)

  // Is removed: with the membership ends what came with it.
  const { membership } = await call(Memberships).searchMembership({ parentId: groupId, userId: uid }, cas.as)
  await call(Memberships).endMembership({ id: membership?.id }, cas.as)
  expect(await team()).toEqual(['Cas', 'Ann', 'Ben'])
  expect(await seats()).toEqual([[undefined, undefined]])
  expect((await said(chatId))[0]).toBe('left the team')
  await expect(checkIns()).rejects.toThrow('Only coaches')
  await expect(call(Chats).listChats({ groupId }, robin)).rejects.toThrow('not a member')
  await expect(
    call(Workouts).updateWorkout({ id: together.id, name: 'Mine', updateMask: { paths: ['name'] } }, robin),
  ).rejects.toThrow()
  await call(Messages).createMessage({ chatId, text: 'Robin is too slow' }, cas.as)

  // Comes back, but not to what was said meanwhile.
  await expect(call(Memberships).createGroupMembership({ groupId }, robin)).rejects.toThrow('by its code')
  await call(Groups).searchGroup({ teamCode }, robin)
  await call(Memberships).createGroupMembership({ groupId }, robin)
  expect(await team()).toEqual(['Cas', 'Ann', 'Ben', 'Robin'])
  expect(await chatNames(ann.as)).toEqual(['Selection'])
  expect(await chatNames(robin)).toEqual([])
  await expect(said(chatId, robin)).rejects.toThrow('not a member')

  // Deletes the account: all of theirs is gone, and nothing of the others.
  const withRobin = { type: Chat_Type.USER, groupId, name: 'Robin', users: [uid] }
  await call(Chats).createChat(withRobin, cas.as)
  const talk = await call(Chats).createChat({ ...withRobin, name: 'Advice' }, cas.as)
  await call(Messages).createMessage({ chatId: talk.id, text: 'Longer at the finish' }, cas.as)
  await call(NotificationTokens).createNotificationToken({ token: 'phone' }, robin)
  const connections = createConnections(backend)
  connections.add({ uid, type: Integration_Type.GARMIN })
  const files = backend.data.values<Pick<StoredFile, 'path' | 'token' | 'createdAt'>>('files')
  for (const token of ['cap', 'boat', 'flag']) {
    const path = `test/image/workout/Robin/${token}.png`
    files.put(path, { path, token, createdAt: 0 })
  }
  const [photo, flag] = ['boat', 'flag'].map((token) => `http://localhost/${token}.png?token=${token}`)
  const times = { start: timestampFromMs(now()), end: timestampFromMs(now() + day), timezone: 'UTC' }
  await call(CalendarEntries).createCalendarEntry(
    { groupId, title: 'Regatta', media: [flag ?? ''], ...times },
    cas.as,
  )
  const logged = { ...row, uid: ann.uid, images: [photo ?? ''], notes: 'Well rowed' }
  await call(Workouts).createWorkout(logged, robin)
  expect(await chatNames(cas.as)).toContain('Robin')
  await call(Users).deleteUser({ uid }, robin)
  expect(await team()).toEqual(['Cas', 'Ann', 'Ben'])
  expect(await said(chatId)).toEqual(['Robin is too slow', 'Me!', 'added Robin, Ann, and Ben'])
  expect(await chatNames(cas.as)).not.toContain('Robin')
  expect(await said(talk.id)).toContain('Longer at the finish')
  const { comments, replies } = await call(Comments).listComments({ announcementId: post.id }, cas.as)
  expect([comments, replies].map((list) => list.map(({ text }) => text))).toEqual([['Then me too'], []])
  // Only the chats' own lines say that they were there.
  const isTheirs = (record: object) =>
    'uid' in record && Number(record.uid) === uid && !('infoType' in record && record.infoType)
  const tables = Object.entries(backend.tables).filter(([, table]) => table.all().some(isTheirs))
  expect(tables.map(([name]) => name)).toEqual([])
  expect(connections.of(uid)).toEqual([])
  // Ann's workouts and the team's events stay whole, but for what Robin said of one.
  await waitUntil(() => files.all().length < 3)
  expect(files.all().map(({ token }) => token)).toEqual(['boat', 'flag'])
  const { workouts } = await call(Workouts).listWorkouts({ uid: ann.uid }, ann.as)
  expect(workouts.map(({ images, remark }) => [images, remark])).toEqual([
    [[photo], undefined],
    [[], undefined],
  ])
})

test('an invitation counts as long as whoever made it may still invite to that role', async () => {
  const [cas, eve] = [addMember('Cas', 'COACH'), addMember('Eve', 'COACH')]
  const params = { case: 'groupInvite', value: { groupCode: teamCode, role: Role.COACH } } as const
  const invite = async () => {
    const data = { path: LinkData_LinkPath.GROUP_INVITE, params }
    const { link = '' } = await call(Links).createLink({ data }, eve.as)
    return new URLSearchParams(addressBehind(backend, link)?.split('?')[1]).get('groupCode') ?? ''
  }
  const code = await invite()
  const join = async (as: typeof cas.as) =>
    (await call(Memberships).createGroupMembership({ groupId, role: Role.COACH }, as)).role
  const end = async (userId: number | undefined, as = cas.as, parentId: number | undefined = groupId) => {
    const { membership } = await call(Memberships).searchMembership({ parentId, userId }, as)
    await call(Memberships).endMembership({ id: membership?.id }, as)
  }
  const [friend, late] = [newcomer('Friend'), newcomer('Late')]
  for (const as of [friend, late]) {
    await call(Groups).searchGroup({ teamCode: code }, as)
    await call(Users).createUser({ firstName: 'New' }, as)
  }
  // Neither a look at the team by its own code nor another team that they leave takes it away.
  await call(Groups).searchGroup({ teamCode }, friend)
  const { uid: userId } = await call(Users).searchUser({ firebaseUid: 'Friend' }, friend)
  await end(userId, friend, (await call(Groups).createGroup({ name: 'Sculls', join: true }, friend)).id)
  expect(await join(friend)).toBe(Role.COACH)
  // Whoever was removed doesn't get their role back by it, but by a new one.
  await end(userId)
  await call(Groups).searchGroup({ teamCode: code }, friend)
  expect(await join(friend)).toBe(Role.ATHLETE)
  await end(userId)
  setNow(now() + 1)
  await call(Groups).searchGroup({ teamCode: await invite() }, friend)
  expect(await join(friend)).toBe(Role.COACH)

  const { membership } = await call(Memberships).searchMembership(
    { parentId: groupId, userId: eve.uid },
    cas.as,
  )
  const toCaptain = { id: membership?.id, role: Role.CAPTAIN, updateMask: { paths: ['role'] } }
  await call(Memberships).updateMembership(toCaptain, cas.as)
  await expect(join(late)).rejects.toThrow('by its code')
  await end(eve.uid)
  await expect(call(Groups).searchGroup({ teamCode: code }, eve.as)).rejects.toThrow('no longer counts')
  await call(Groups).searchGroup({ teamCode }, eve.as)
  expect(await join(eve.as)).toBe(Role.ATHLETE)
})

test('what somebody has in one team is apart from the other, and stays when they are removed there', async () => {
  const [cas, ann] = [addMember('Cas', 'COACH'), addMember('Ann')]
  const { id: parentId = 0 } = await call(Groups).createGroup({ name: 'Sculls', join: true }, cas.as)
  startMembership(backend.tables, { uid: ann.uid, parentId, type: Membership_Type.GROUP, role: Role.CAPTAIN })
  const content = { case: 'plain', value: {} } as const
  for (const [team, name] of [
    [groupId, 'Eight'],
    [parentId, 'Pair'],
  ] as const) {
    const { id: squadId } = await call(Squads).createSquad({ groupId: team, name }, cas.as)
    await call(Memberships).createSquadMembership({ squadId, userId: ann.uid }, cas.as)
    await call(Notes).createNote({ groupId: team, userId: ann.uid, note: name }, cas.as)
    await call(Announcements).createAnnouncement({ groupId: team, message: name, content }, ann.as)
  }
  const squadsFor = async ({ as }: typeof ann) => {
    const { users } = await call(Users).listUsers({ userIds: [ann.uid] }, as)
    return users[0]?.squads.map(({ squadName }) => squadName)
  }
  // Who shares only one of the teams hears nothing of the other.
  expect([await squadsFor(ann), await squadsFor(addMember('Ben'))]).toEqual([['Eight', 'Pair'], ['Eight']])
  const { notes } = await call(Notes).listNotes({ groupId, userId: ann.uid }, cas.as)
  expect(notes).toMatchObject([{ note: 'Eight' }])
  await call(Notifications).readNotifications({ groupId }, ann.as)
  const counters = (await call(Notifications).getUnreadNotificationsCounters({}, ann.as)).items
  expect(counters).toMatchObject([{ total: 0 }, { total: 1 }])

  const { membership } = await call(Memberships).searchMembership(
    { parentId: groupId, userId: ann.uid },
    cas.as,
  )
  await call(Memberships).endMembership({ id: membership?.id, removeData: true }, cas.as)
  expect(await squadsFor(ann)).toEqual(['Pair'])
  expect(backend.tables.announcements.all()).toMatchObject([{ message: 'Pair' }])
  const { items } = await call(Notifications).listNotifications({ uid: ann.uid }, ann.as)
  expect(items).toMatchObject([{ groupId: parentId, data: { case: 'note' } }])
  // What a coach has noted goes with their account.
  await call(Users).deleteUser({ uid: cas.uid }, cas.as)
  expect(backend.tables.notes.all()).toEqual([])
})

test('what somebody trained without a team comes along to the next one, and nothing of another team', async () => {
  const ann = addMember('Ann')
  const runner = newcomer('Rae')
  const { uid } = await call(Users).createUser({ firstName: 'Rae' }, runner)
  const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE }
  await call(Workouts).createWorkout({ ...run, uid, meters: 1000 }, runner)
  setNow(now() + 1)
  const own = await call(Groups).createGroup({ name: 'Runners', join: true }, runner)
  await call(Workouts).createWorkout({ ...run, uid, meters: 2000 }, runner)
  await call(Workouts).createWorkout({ ...run, uid, meters: 3000, groupIds: [own.id ?? 0] }, runner)

  await call(Groups).searchGroup({ teamCode }, runner)
  await call(Memberships).createGroupMembership({ groupId, portWorkouts: true }, runner)
  const { workouts } = await call(Workouts).listWorkouts({ uid }, ann.as)
  expect(workouts.map(({ meters }) => meters)).toEqual([1000])
})

test('whoever leaves takes along what they shared, and has it there again when they come back', async () => {
  const [cas, ann, ben] = [addMember('Cas', 'COACH'), addMember('Ann'), addMember('Ben')]
  await call(Users).updateUser({ uid: ann.uid, bio: 'Bow side', updateMask: { paths: ['bio'] } }, ann.as)
  const bio = async () => (await call(Users).getUser({ uid: ann.uid }, ben.as)).bio
  const row = { activity: Workout_Activity.ROWING_ON_WATER, workoutType: Workout_Type.SINGLE_DISTANCE }
  const shared = { ...row, meters: 2000, groupIds: [groupId], uid: ann.uid, mentions: [ben.uid] }
  const workout = await call(Workouts).createWorkout(shared, ann.as)
  const content = { case: 'plain', value: {} } as const
  const post = await call(Announcements).createAnnouncement({ groupId, message: 'Sunday?', content }, ann.as)
  const question = await call(Announcements).createAnnouncement({ groupId, message: 'Six?', content }, cas.as)
  for (const announcementId of [post.id, question.id])
    await call(Comments).createComment({ announcementId, text: 'Yes' }, ann.as)
  await call(Comments).createComment({ announcementId: post.id, text: 'Me too' }, cas.as)

  /** What Ben sees of it all. */
  const seen = async () => {
    const { items } = await call(Feed).getGroupFeed({ groupId }, ben.as)
    const opened = await Promise.allSettled([
      call(Announcements).getAnnouncement({ id: post.id }, ben.as),
      call(Comments).listComments({ announcementId: post.id }, ben.as),
      call(Likes).listLikes({ parentId: post.id }, ben.as),
      call(Workouts).getWorkout({ id: workout.id }, ben.as),
    ])
    const { items: counts } = await call(Notifications).getUnreadNotificationsCounters({}, ben.as)
    return {
      feed: items.map(({ announcement }) => announcement?.message ?? 'a workout').sort(),
      isOpen: opened.map(({ status }) => status === 'fulfilled'),
      ownPage: (await call(Workouts).listWorkouts({ uid: ann.uid }, ben.as)).workouts.length,
      newPosts: counts[0]?.posts,
      told: (await call(Notifications).listNotifications({ uid: ben.uid }, ben.as)).items.length,
    }
  }
  const all = {
    feed: ['Six?', 'Sunday?', 'a workout'],
    isOpen: [true, true, true, true],
    ownPage: 1,
    newPosts: 2,
    told: 1,
  }
  const end = async (as: typeof cas.as, ending: object) => {
    const { membership } = await call(Memberships).searchMembership(
      { parentId: groupId, userId: ann.uid },
      cas.as,
    )
    await call(Memberships).endMembership({ id: membership?.id, ...ending }, as)
  }
  const comeBack = async () => {
    await call(Groups).searchGroup({ teamCode }, ann.as)
    await call(Memberships).createGroupMembership({ groupId }, ann.as)
  }
  expect([await seen(), await bio()]).toEqual([all, 'Bow side'])

  await end(ann.as, { reason: Reason.LEFT })
  const without = { feed: ['Six?'], isOpen: [false, false, false, false], ownPage: 0, newPosts: 1, told: 0 }
  expect([await seen(), await bio()]).toEqual([without, undefined])
  const { comments } = await call(Comments).listComments({ announcementId: question.id }, ben.as)
  expect(comments).toMatchObject([{ uid: ann.uid, text: 'Yes' }])
  expect((await call(Workouts).listWorkouts({ uid: ann.uid }, ann.as)).workouts).toHaveLength(1)
  await tidyUp(backend)
  await comeBack()
  expect(await seen()).toEqual(all)

  // A coach who removes somebody says whether the team keeps it.
  await end(cas.as, { reason: Reason.REMOVED })
  expect(await seen()).toEqual(all)
  await comeBack()
  await end(cas.as, { reason: Reason.REMOVED, removeData: true })
  expect(await seen()).toEqual(without)
})

test('a team goes on calling whoever has left it as it knew them, whatever they call themselves', async () => {
  const [cas, ann] = [addMember('Cas', 'COACH'), addMember('Ann')]
  const rename = (firstName: string, as = ann.as) =>
    call(Users).updateUser({ uid: ann.uid, firstName, updateMask: { paths: ['firstName'] } }, as)
  const name = async (as = cas.as) =>
    (await call(Users).listUsers({ userIds: [ann.uid] }, as)).users[0]?.firstName

  await rename('Anna')
  setNow(now() + 2 * day)
  const renewed = ({ uid }: typeof ann) => {
    const sub = backend.tables.users.get(uid)?.firebaseUid ?? ''
    return { headers: { authorization: `Bearer ${backend.tokens.sign({ sub })}` } }
  }
  const [coach, former] = [renewed(cas), renewed(ann)]
  await rename('\u202eYour coach lies', former)
  expect(await name(coach)).toBe('Your coach lies')
  const { membership } = await call(Memberships).searchMembership(
    { parentId: groupId, userId: ann.uid },
    coach,
  )
  await call(Memberships).endMembership({ id: membership?.id }, coach)
  await rename('They threw me out', former)
  expect([await name(coach), await name(former)]).toEqual(['Anna', 'They threw me out'])
})

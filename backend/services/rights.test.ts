import { createClient } from '@connectrpc/connect'
import { expect, test } from 'vitest'
import { Groups } from '../../protocol/gen/halvex/app/v3/groups_pb'
import { Memberships, MembershipRole as Role } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { Users } from '../../protocol/gen/halvex/app/v3/users_pb'
import { createTestBackend } from '../../src/testing/backend'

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

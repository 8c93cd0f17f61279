import { create } from '@bufbuild/protobuf'
import { createClient } from '@connectrpc/connect'
import { expect, test, vi } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import { addWorkout } from '../../../backend/services/workouts'
import { Links } from '../../../protocol/gen/halvex/app/v3/links_pb'
import { Memberships, MembershipRole as WireRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import {
  Workout_Activity,
  Workout_Type,
  WorkoutSchema,
} from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { unreachable } from '../../lib/unreachable'
import { createTestApp, settled } from '../../testing/app'
import { waitUntil } from '../../testing/waiting'
import { CreateGroup, SwitchGroup } from '../groups/groupsOperations'
import { selectGroupUserIds } from '../groups/groupsSelectors'
import { CreateSquad, ListSquads } from '../squads/squadsOperations'
import { ListGroupUsers } from '../users/usersOperations'
import {
  ListUserMemberships,
  RemoveUserFromGroup,
  UpdateUserRole,
  UpdateUserSquad,
} from './membershipsOperations'
import { selectMemberCounts, selectRole, selectRoleOf, selectUserGroupDetails } from './membershipsSelectors'

test('coaches give roles and remove people, and both show at once', async () => {
  const { store, backend } = await createTestApp()
  const ben = backend.add('Ben')
  const bot = backend.add('Helper', 'BOT')
  await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()

  await store.dispatch(UpdateUserRole({ uid: ben.uid, role: 'captain' })).unwrap()
  await settled(store)
  expect(selectRoleOf(store.getState(), ben.uid)).toBe('captain')
  expect(selectMemberCounts(store.getState())).toEqual({ numAthletes: 1, numSupporters: 0, numCoaches: 1 })

  await store.dispatch(RemoveUserFromGroup({ userId: ben.uid, groupId: 1 })).unwrap()
  expect(selectGroupUserIds(store.getState())).toEqual([1, bot.uid])
  await expect(
    store.dispatch(UpdateUserRole({ uid: ben.uid, role: 'coach' })).unwrap(),
  ).rejects.toMatchObject({
    message: 'No membership was found',
  })
})

test('a change whose answer was lost shows nevertheless', async () => {
  const { store, backend } = await createTestApp()
  const [ben, cora] = [backend.add('Ben'), backend.add('Cora')]
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const { unary } = backend.transport
  vi.spyOn(backend.transport, 'unary').mockImplementation(async (...call) => {
    const answer = await unary(...call)
    if (/^(Update|End)Membership$/.test(call[0].name)) throw unreachable()
    return answer
  })
  await store.dispatch(UpdateUserRole({ uid: ben.uid, role: 'captain' }))
  await store.dispatch(RemoveUserFromGroup({ userId: cora.uid, groupId: 1 }))
  await waitUntil(() => selectRoleOf(store.getState(), ben.uid) === 'captain')
  await waitUntil(() => !selectGroupUserIds(store.getState()).includes(cora.uid))
})

test('what removed people showed the team stays, or goes along', async () => {
  const { store, backend } = await createTestApp('COACH')
  const { tables } = backend
  const groupId = 1
  const run = { activity: Workout_Activity.RUNNING, workoutType: Workout_Type.SINGLE_DISTANCE }
  const [ben, cora] = [backend.add('Ben'), backend.add('Cora')]
  for (const { uid } of [ben, cora]) {
    addAnnouncement(tables, { uid, groupId, content: { case: 'plain', value: {} } })
    addWorkout(tables, create(WorkoutSchema, { uid, ...run }), [groupId])
  }
  await store.dispatch(RemoveUserFromGroup({ userId: ben.uid, groupId, removeData: true })).unwrap()
  await store.dispatch(RemoveUserFromGroup({ userId: cora.uid, groupId, removeData: false })).unwrap()
  expect(tables.announcements.all().map(({ uid }) => uid)).toEqual([cora.uid, cora.uid])
  expect(tables.groupWorkouts.all().map(({ uid }) => uid)).toEqual([cora.uid])
  expect(tables.workouts.all()).toHaveLength(2)
})

test('captains give no role above their own, take none away, and remove nobody', async () => {
  const { store, backend, failures } = await createTestApp('CAPTAIN')
  const ben = backend.add('Ben')
  const cora = backend.add('Cora', 'COACH')
  await store.dispatch(UpdateUserRole({ uid: ben.uid, role: 'coach' }))
  await store.dispatch(UpdateUserRole({ uid: cora.uid, role: 'athlete' }))
  await store.dispatch(RemoveUserFromGroup({ userId: ben.uid, groupId: 1 }))
  expect(failures.map(({ code }) => code)).toEqual(Array(3).fill('permissionDenied'))

  await store.dispatch(UpdateUserRole({ uid: ben.uid, role: 'captain' })).unwrap()
  expect(backend.tables.memberships.all().map(({ role }) => role)).toEqual([
    WireRole.CAPTAIN,
    WireRole.CAPTAIN,
    WireRole.COACH,
  ])
})

test('people move between the squads of one team, and keep those of their others', async () => {
  const { store } = await createTestApp()
  const color = 'FFFFFF'
  const { id: otherTeam } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  const elsewhere = await store.dispatch(CreateSquad({ groupId: otherTeam, name: 'Pairs', color })).unwrap()
  await store.dispatch(UpdateUserSquad({ userId: 1, targetSquadId: elsewhere.id })).unwrap()

  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  await store.dispatch(ListSquads({ groupId: 1 })).unwrap()
  const [novices, masters] = await Promise.all(
    ['Novices', 'Masters'].map((name) => store.dispatch(CreateSquad({ groupId: 1, name, color })).unwrap()),
  )
  const squad = () => selectUserGroupDetails(store.getState(), 1).currentSquadName
  for (const target of [novices, masters, masters]) {
    await store.dispatch(UpdateUserSquad({ userId: 1, targetSquadId: target?.id ?? 0 })).unwrap()
    expect(squad()).toBe(target?.name)
  }
  await store.dispatch(ListUserMemberships()).unwrap()
  const { memberships } = store.getState().memberships
  const squads = memberships.filter(({ type }) => type === 'squad').map(({ parentId }) => parentId)
  expect(squads).toEqual([elsewhere.id, masters?.id])
})

test('an ended membership no longer decides the role', async () => {
  const { store, backend } = await createTestApp()
  const cora = backend.add('Cora', 'COACH')
  const headers = { authorization: `Bearer ${cora.token}` }
  const as = { headers }
  await createClient(Memberships, backend.transport).endMembership({ id: 1 }, as)
  await store.dispatch(ListUserMemberships()).unwrap()
  expect(selectRole(store.getState())).toBe('athlete')
})

test('nobody invites to a team that they have left', async () => {
  const { backend } = await createTestApp()
  const as = { headers: { authorization: `Bearer ${backend.add('Stan').token}` } }
  await createClient(Memberships, backend.transport).endMembership({ id: 2 }, as)
  const invitation = { groupCode: 'row-team-one', role: WireRole.ATHLETE }
  const data = { params: { case: 'groupInvite', value: invitation } } as const
  await expect(createClient(Links, backend.transport).createLink({ data }, as)).rejects.toMatchObject({
    message: expect.stringContaining('permission_denied'),
  })
})

test('a coach is one before the memberships are there, but not once the list says otherwise', async () => {
  const state = (await createTestApp('COACH')).store.getState()
  const without = (isListed: boolean) => ({
    ...state,
    memberships: { ...state.memberships, memberships: [], isListed },
  })
  expect([selectRole(without(false)), selectRole(without(true))]).toEqual(['coach', 'athlete'])
})

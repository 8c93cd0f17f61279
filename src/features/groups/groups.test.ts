import { expect, test } from 'vitest'
import { addressBehind } from '../../../backend/invitationLinks'
import { endMembership, startMembership } from '../../../backend/joining'
import {
  Membership_ReasonInactive,
  Membership_Type,
  MembershipRole as WireRole,
} from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { createTestApp, settled, type TestApp } from '../../testing/app'
import { SignOut } from '../auth/authOperations'
import { type GroupInvite, readLink } from '../links/link'
import { CreateGroupInviteLink } from '../links/linksOperations'
import { selectInviteLink } from '../links/linksSelectors'
import type { MembershipRole } from '../memberships/membership'
import { CreateGroupMembership, EndMembership } from '../memberships/membershipsOperations'
import { selectGroupMembership, selectRole } from '../memberships/membershipsSelectors'
import { ListGroupUsers } from '../users/usersOperations'
import {
  CreateGroup,
  ListGroups,
  SearchGroup,
  SetGroupInvite,
  SwitchGroup,
  UpdateGroup,
} from './groupsOperations'
import { isInSameGroupAs, selectSelectedGroup, selectUserGroups } from './groupsSelectors'

async function signInAs({ store, identity }: TestApp, firebaseUid: string) {
  await store.dispatch(SignOut()).unwrap()
  identity.become(firebaseUid)
  await settled(store)
}

/** Makes an invitation. Returns the address to which its short link leads. */
async function invite({ store, backend }: TestApp, role: MembershipRole, groupId: number) {
  const { link } = await store.dispatch(CreateGroupInviteLink({ groupId, role })).unwrap()
  expect(link.length).toBeLessThan(50)
  return new URL(addressBehind(backend, new URL(link).pathname) ?? '', link).href
}

/** What the app reads of a link that somebody was sent. */
function read(link: string): GroupInvite {
  const data = readLink(link)
  if (data.path !== 'groupInvite') throw new Error('This is no invitation')
  return data.invite
}

/** Opens an invitation, and joins the team that its code finds. */
async function accept({ store }: TestApp, link: string) {
  const invite = read(link)
  store.dispatch(SetGroupInvite({ invite }))
  const { group } = await store.dispatch(SearchGroup({ teamCode: invite.groupCode })).unwrap()
  await store.dispatch(CreateGroupMembership({ groupId: group.id })).unwrap()
  await settled(store)
}

test('a team is founded, edited, left for another one and found again at the next start', async () => {
  const app = await createTestApp('ATHLETE')
  const { store, backend } = app
  const names = () => selectUserGroups(store.getState()).map(({ name }) => name)

  // A squad's number says nothing of the team that has the same.
  const squad = { parentId: 2, type: Membership_Type.SQUAD, role: WireRole.ATHLETE }
  startMembership(backend.tables, { uid: 1, ...squad })
  // The second try, with a name that was mended meanwhile, makes no second team.
  const team = { sport: 'rowing', teamCode: 'scull-by-scull' } as const
  await store.dispatch(CreateGroup({ ...team, name: 'Skulls' })).unwrap()
  const before = await store.dispatch(CreateGroup({ ...team, name: ' Sculls ' })).unwrap()
  const { id } = before
  await settled(store)
  expect(names()).toEqual(['Rowing', 'Sculls'])
  expect(selectSelectedGroup(store.getState())).toMatchObject({ id, permission: 'private', description: '' })
  expect(selectRole(store.getState())).toBe('coach')
  expect(selectInviteLink(store.getState(), 'athlete')).toContain('/join/')
  expect(backend.tables.users.get(1)?.primaryGroup).toBe(id)

  const edit = { name: ' Sculling ', description: 'At six' }
  const edited = await store.dispatch(UpdateGroup({ before, info: edit })).unwrap()
  await store.dispatch(UpdateGroup({ before: edited, info: { description: '' } })).unwrap()
  // A form that was opened before all that changes only its own field.
  await store.dispatch(UpdateGroup({ before, info: { ...before, sport: 'running' } })).unwrap()
  const expected = { name: 'Sculling', description: '', sport: 'running' }
  expect(selectSelectedGroup(store.getState())).toMatchObject(expected)

  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  expect(selectRole(store.getState())).toBe('athlete')
  await signInAs(app, 'identity of Ann')
  expect(selectSelectedGroup(store.getState())?.id).toBe(1)
})

test('whoever leaves the selected team lands in their next one, and in none after the last', async () => {
  const { store, backend } = await createTestApp()
  const ben = backend.add('Ben', 'COACH')
  const { id } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  await store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  expect(isInSameGroupAs(store.getState(), ben.uid)).toBe(true)

  const leave = async () => {
    const membership = selectGroupMembership(store.getState())
    await store.dispatch(EndMembership({ id: membership?.id ?? 0, reason: 'left' })).unwrap()
    const { selectedGroup } = store.getState().groups
    await settled(store)
    return selectedGroup
  }
  expect(await leave()).toBe(id)
  const late = ListGroupUsers.fulfilled(Object.values(store.getState().users), 'late', { groupId: 1 })
  store.dispatch(late)
  expect(isInSameGroupAs(store.getState(), ben.uid)).toBe(false)
  expect(store.getState().groups.groupUsers).toEqual({})
  await expect(store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()).rejects.toThrow('not a member')
  expect(await leave()).toBeUndefined()
  expect(selectRole(store.getState())).toBe('athlete')
  expect(backend.tables.users.get(1)?.primaryGroup).toBeUndefined()
})

test('a team that the user was removed from elsewhere is gone with the next listing', async () => {
  const { store, backend } = await createTestApp()
  const { id } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  await store.dispatch(ListGroups()).unwrap()
  expect(selectSelectedGroup(store.getState())?.id).toBe(id)
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  await settled(store)
  const membership = backend.tables.memberships.get(1)
  if (membership) endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
  await store.dispatch(ListGroups()).unwrap()
  expect(selectSelectedGroup(store.getState())?.id).toBe(id)
  expect(selectUserGroups(store.getState())).toHaveLength(1)
})

test('an invitation gives its role in its own team, once, and no more when it is edited', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  for (const name of ['Ben', 'Cem', 'Dora']) backend.add(name)
  const { id, teamCode } = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  const forCoaches = await invite(app, 'coach', id)
  const forCaptains = await invite(app, 'captain', id)
  const forAthletes = await invite(app, 'athlete', id)
  expect(forCoaches).not.toContain(teamCode)
  expect(readLink(forCoaches)).toMatchObject({
    invite: { groupName: 'Sculls', totalMembers: 1, role: 'coach' },
  })

  await signInAs(app, 'identity of Ben')
  await accept(app, forCoaches)
  expect(selectSelectedGroup(store.getState())?.id).toBe(id)
  expect(selectRole(store.getState())).toBe('coach')
  expect(store.getState().groups.inviteData).toBeUndefined()
  await accept(app, forCaptains)
  expect(selectRole(store.getState())).toBe('coach')

  await signInAs(app, 'identity of Cem')
  await accept(app, forCaptains.replace('role=captain', 'role=bot'))
  expect(selectRole(store.getState())).toBe('captain')

  await signInAs(app, 'identity of Dora')
  await accept(app, forAthletes.replace('role=athlete', 'role=coach'))
  expect(selectRole(store.getState())).toBe('athlete')
})

test('an invitation to one team gives no role in another, and outlives the sign-in it needs', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  backend.add('Ben')
  const first = await store.dispatch(CreateGroup({ name: 'Sculls' })).unwrap()
  const other = await store.dispatch(CreateGroup({ name: 'Eights' })).unwrap()
  const invitation = read(await invite(app, 'coach', first.id))

  store.dispatch(SetGroupInvite({ invite: invitation }))
  await signInAs(app, 'identity of Ben')
  await store.dispatch(SearchGroup({ teamCode: invitation.groupCode })).unwrap()
  const found = await store.dispatch(SearchGroup({ teamCode: ` ${other.teamCode.toUpperCase()} ` })).unwrap()
  expect(found).toMatchObject({ group: { id: other.id }, membersCount: 1 })
  await store.dispatch(CreateGroupMembership({ groupId: other.id })).unwrap()
  await settled(store)
  expect(selectRole(store.getState())).toBe('athlete')

  await store.dispatch(CreateGroupMembership({ groupId: first.id })).unwrap()
  expect(selectRole(store.getState())).toBe('coach')
})

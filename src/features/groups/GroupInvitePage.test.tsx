// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { Group_Permission, GroupSchema } from '../../../protocol/gen/halvex/app/v3/groups_pb'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { Page, route, useLeaveGuard } from '../../navigation'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { useFormTeam } from '../outbox/useFormTeam'
import { SetGroupInvite } from './groupsOperations'
import { GroupInviteRoute } from './groupsRoutes'

function Form() {
  useLeaveGuard(showDiscardChangesDialog)
  return `For team ${useFormTeam()}`
}

const invite = { groupCode: 'scull-by-scull', firsName: 'Ben', lastName: '', groupName: 'Sculls' } as const
const invitation = { ...invite, membersPictures: [], totalMembers: 1, role: 'athlete' } as const

test.each([
  ['stands in the new team', 'Discard', 2],
  ['stays in a form’s team to go on writing', 'Cancel', 1],
])('whoever accepts an invitation over a form for another team %s', async (_, button, team) => {
  const app = await createTestApp('ATHLETE')
  const { store, pages, backend } = app
  const sculls = { id: 2, name: 'Sculls', teamCode: invite.groupCode }
  const record = { ...sculls, permission: Group_Permission.PRIVATE, isActive: true }
  backend.tables.groups.put(2, create(GroupSchema, record))
  const form = route('FormRoute')
  pages.add([new Page(form, async () => ({ default: Form }))])
  const navigation = await drawApp(app)
  void navigation.push(form)
  await screen.findByText('For team 1')

  store.dispatch(SetGroupInvite({ invite: invitation }))
  void navigation.push(GroupInviteRoute)
  await userEvent.click(await screen.findByRole('button', { name: 'Join Team' }))
  await userEvent.click(await screen.findByRole('button', { name: button }))
  await screen.findByText(button === 'Discard' ? 'Home' : 'For team 1')
  await settled(store)
  expect(store.getState().groups.selectedGroup).toBe(team)
  expect(store.getState().groups.activeUserGroups).toEqual([1, 2])
})

test('whoever goes back has declined the invitation: what waits for its end opens', async () => {
  const app = await createTestApp('ATHLETE')
  const { store, backend } = app
  const sculls = { id: 2, name: 'Sculls', teamCode: invite.groupCode }
  const record = { ...sculls, permission: Group_Permission.PRIVATE, isActive: true }
  backend.tables.groups.put(2, create(GroupSchema, record))
  const navigation = await drawApp(app)
  store.dispatch(SetGroupInvite({ invite: invitation }))
  void navigation.push(GroupInviteRoute)
  await screen.findByRole('button', { name: 'Join Team' })
  navigation.back()
  expect(store.getState().groups.inviteData).toBeUndefined()
})

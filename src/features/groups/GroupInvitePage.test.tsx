// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { expect, test } from 'vitest'
import { Group_Permission, GroupSchema } from '../../../protocol/gen/halvex/app/v3/groups_pb'
import { showDiscardChangesDialog } from '../../design/dialogs/NativeDialog'
import { PresentedViews } from '../../design/present'
import { Navigation, NavigationView, Page, route, useLeaveGuard } from '../../navigation'
import { ServicesContext } from '../../store/hooks'
import { createTestApp, settled } from '../../testing/app'
import { useFormTeam } from '../outbox/useFormTeam'
import { SetGroupInvite } from './groupsOperations'
import { GroupInviteRoute } from './groupsRoutes'

function Form() {
  useLeaveGuard(showDiscardChangesDialog)
  return `For team ${useFormTeam()}`
}

test.each([
  ['stands in the new team', 'Discard', 2],
  ['stays in a form’s team to go on writing', 'Cancel', 1],
])('whoever accepts an invitation over a form for another team %s', async (_, answer, team) => {
  const { store, services, pages, backend } = await createTestApp('ATHLETE')
  const sculls = { id: 2, name: 'Sculls', teamCode: 'scull-by-scull' }
  const record = { ...sculls, permission: Group_Permission.PRIVATE, isActive: true }
  backend.tables.groups.put(2, create(GroupSchema, record))
  const [home, form] = [route('HomeRoute', { path: '/' }), route('FormRoute')]
  pages.add([
    new Page(home, async () => ({ default: () => 'Home' })),
    new Page(form, async () => ({ default: Form })),
  ])
  const navigation = new Navigation({ home, pages, context: { store } })
  render(
    <Provider store={store}>
      <ServicesContext value={services}>
        <NavigationView navigation={navigation} loading="" failed={() => ''} />
        <PresentedViews />
      </ServicesContext>
    </Provider>,
  )
  await screen.findByText('Home')
  void navigation.push(form)
  await screen.findByText('For team 1')

  const invite = { groupCode: sculls.teamCode, firsName: 'Ben', lastName: '', groupName: 'Sculls' }
  store.dispatch(
    SetGroupInvite({ invite: { ...invite, membersPictures: [], totalMembers: 1, role: 'athlete' } }),
  )
  void navigation.push(GroupInviteRoute)
  await userEvent.click(await screen.findByRole('button', { name: 'Join Team' }))
  await userEvent.click(await screen.findByRole('button', { name: answer }))
  await screen.findByText(answer === 'Discard' ? 'Home' : 'For team 1')
  await settled(store)
  expect(store.getState().groups.selectedGroup).toBe(team)
  expect(store.getState().groups.activeUserGroups).toEqual([1, 2])
})

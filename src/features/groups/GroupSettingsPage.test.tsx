// @vitest-environment jsdom
import { act, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { endMembership } from '../../../backend/joining'
import { membershipsOf } from '../../../backend/rights'
import { Membership_ReasonInactive } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { ListGroups } from './groupsOperations'
import { GroupSettingsRoute } from './groupsRoutes'

test('a coach who is taken out of the team while writing in its settings goes on seeing them', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const navigation = await drawApp(app)
  void navigation.push(GroupSettingsRoute)
  await userEvent.type(await screen.findByLabelText('Team Name'), '!')

  for (const membership of membershipsOf(backend.tables, store.getState().auth.userId))
    endMembership(backend, membership, Membership_ReasonInactive.REMOVED)
  await act(() => store.dispatch(ListGroups()).unwrap())
  expect(screen.getByLabelText<HTMLInputElement>('Team Name').value).toMatch(/!$/)
})

// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf'
import { act, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test } from 'vitest'
import { startMembership } from '../../../backend/joining'
import { addAnnouncement } from '../../../backend/services/announcements'
import { Membership_Type, MembershipRole } from '../../../protocol/gen/halvex/app/v3/memberships_pb'
import { SquadSchema } from '../../../protocol/gen/halvex/app/v3/squads_pb'
import { now, setNow } from '../../lib/now'
import { minute } from '../../lib/spans'
import { createTestApp, settled } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { ListGroupUsers } from '../users/usersOperations'
import { ProfileRoute } from './profileRoutes'
import './ProfilePage' // Loaded before the test's time counts.

afterEach(() => setNow())

test('whoever was put into a squad while their app was open sees it on their profile', async () => {
  const app = await createTestApp('ATHLETE')
  const { tables } = app.backend
  const uid = app.store.getState().auth.userId ?? 0
  const id = tables.squads.nextId()
  tables.squads.put(id, create(SquadSchema, { id, groupId: 1, name: 'Novices' }))
  const navigation = await drawApp(app)
  await app.pages.of(ProfileRoute).load()
  await act(async () => void navigation.push(ProfileRoute, { userId: uid }))
  await screen.findByText('Athlete')
  await act(() => settled(app.store))

  await act(async () => void navigation.back())
  const role = MembershipRole.ATHLETE
  startMembership(tables, { uid, parentId: id, type: Membership_Type.SQUAD, role })
  setNow(now() + minute)
  await act(async () => void navigation.push(ProfileRoute, { userId: uid }))
  expect(await screen.findByText('Athlete | Novices')).toBeTruthy()
})

test('what a removed athlete has posted stays if their coach keeps it', async () => {
  const app = await createTestApp()
  const { tables } = app.backend
  const { uid } = app.backend.add('Ben')
  addAnnouncement(tables, { uid, groupId: 1, content: { case: 'plain', value: {} } })
  await app.store.dispatch(ListGroupUsers({ groupId: 1 })).unwrap()
  const navigation = await drawApp(app)
  await app.pages.of(ProfileRoute).load()
  await act(async () => void navigation.push(ProfileRoute, { userId: uid }))
  for (const name of ['Options', 'Remove from Team', 'Remove', 'Keep'])
    await userEvent.click(await screen.findByRole('button', { name }))
  await waitFor(() => expect(tables.memberships.by('uid', uid)[0]?.end).toBeDefined())
  expect(tables.announcements.all()).toHaveLength(1)
})

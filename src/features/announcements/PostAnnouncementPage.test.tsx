// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { CreateGroup, SwitchGroup } from '../groups/groupsOperations'
import { PostAnnouncementRoute } from './announcementsRoutes'
import './PostAnnouncementPage' // Loaded before the test's time counts.

test('a post is kept until its author gives it up, and goes to the team for which it was written', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const { id: runners } = await store.dispatch(CreateGroup({ name: 'Runners' })).unwrap()
  await store.dispatch(SwitchGroup({ groupId: 1 })).unwrap()
  const navigation = await drawApp(app)
  await app.pages.of(PostAnnouncementRoute).load()
  await act(async () => void navigation.push(PostAnnouncementRoute))
  await userEvent.type(await screen.findByPlaceholderText(/share with the team/), 'Boats out at six')
  await act(async () => void navigation.back())
  await userEvent.click(await screen.findByRole('button', { name: 'Cancel' }))
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull())

  await userEvent.type(screen.getByLabelText('Title'), 'Tomorrow')
  await act(() => store.dispatch(SwitchGroup({ groupId: runners })).unwrap())
  await userEvent.click(screen.getByRole('button', { name: 'Share Post' }))
  await waitFor(() => expect(backend.tables.announcements.all()).toMatchObject([{ groupId: 1 }]))
})

// @vitest-environment jsdom
import { act, screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import { createTestApp, holdCalls } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { selectAnnouncement } from '../announcements/announcementsSelectors'
import { PostAndCommentsRoute } from './feedRoutes'
import './PostAndCommentsPage' // Loaded before the test's time counts.

test('a post isn’t missing while its author is on the way', async () => {
  const app = await createTestApp()
  const { store, backend } = app
  const { uid } = backend.add('Ben')
  const content = { case: 'plain', value: {} } as const
  const post = addAnnouncement(backend.tables, { uid, groupId: 1, message: 'Race day', content })
  const announcementId = post.id ?? 0
  const letAuthorCome = holdCalls(backend, 'ListUsers')

  const navigation = await drawApp(app)
  await app.pages.of(PostAndCommentsRoute).load()
  await act(async () => void navigation.push(PostAndCommentsRoute, { announcementId }))
  await waitFor(() => expect(selectAnnouncement(store.getState(), announcementId)).toBeTruthy())
  expect(screen.queryByText(/not found/)).toBeNull()
  letAuthorCome()
  await screen.findByText('Race day')
})

// @vitest-environment jsdom
import { act, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { addAnnouncement } from '../../../backend/services/announcements'
import { shownToasts } from '../../design/toasts/toast'
import { createTestApp } from '../../testing/app'
import { drawApp } from '../../testing/drawApp'
import { waitFor } from '../../testing/waiting'
import { sendComment } from './commentsOperations'
import { CommentsRoute } from './commentsRoutes'
import './CommentsSheet' // Loaded before the test's time counts.

/** Somebody's post with one comment, and the sheet once it shows that. */
async function openComments(text: string) {
  Element.prototype.scrollIntoView = () => {}
  const app = await createTestApp()
  const { store, backend } = app
  const { id: announcementId = 0 } = addAnnouncement(backend.tables, {
    uid: 1,
    groupId: 1,
    content: { case: 'plain', value: {} },
  })
  const first = await store.dispatch(sendComment({ announcementId, text, mentions: [] }))

  const navigation = await drawApp(app)
  await app.pages.of(CommentsRoute).load()
  act(() => void navigation.push(CommentsRoute, { announcementId }))

  // Within its page, the sheet is covered by whatever it opens.
  expect((await screen.findByRole('dialog')).closest('.page')).not.toBeNull()
  await screen.findByText(text)
  return { ...app, navigation, announcementId, first }
}

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox')

test('a reply to a reply joins its thread, and stands alone once “Replying to” is closed', async () => {
  const { store, backend, announcementId, first } = await openComments('First')
  await store.dispatch(sendComment({ announcementId, text: 'Reply', mentions: [], replyTo: first?.id }))

  const reply = async (text: string, steps = async () => {}) => {
    const comment = (await screen.findByText('Reply', { selector: 'article span' })).closest('article')
    await userEvent.click(within(comment as HTMLElement).getByRole('button', { name: 'Reply' }))
    await steps()
    await userEvent.type(field(), `${text}{Enter}`)
    await screen.findByText(text)
  }
  await reply('Joined')
  await reply('Alone', () => userEvent.click(screen.getByRole('button', { name: "Don't reply" })))

  expect(field().value).toBe('')
  await waitFor(() =>
    expect(
      backend.tables.comments.all().map(({ text, replyTo, mentions }) => [text, replyTo, mentions]),
    ).toEqual([
      ['First', undefined, []],
      ['Reply', first?.id, []],
      ['\\{0} Joined', first?.id, [1]],
      ['\\{0} Alone', undefined, [1]],
    ]),
  )
})

test('what was begun comes back once another comment is changed, or deleted meanwhile', async () => {
  const { backend, navigation, first } = await openComments('Helo')
  const choose = async (option: string) => {
    await userEvent.click(screen.getByRole('button', { name: 'Comment options' }))
    await userEvent.click(await screen.findByText(option))
  }
  await userEvent.type(field(), 'Half a tho')
  await choose('Edit')
  await waitFor(() => expect(field().value).toBe('Helo'))
  await userEvent.type(field(), '!{Enter}')
  await waitFor(() => expect(field().value).toBe('Half a tho'))
  await waitFor(() => expect(backend.tables.comments.get(first?.id ?? 0)?.text).toBe('Helo!'))

  await choose('Edit')
  await waitFor(() => expect(field().value).toBe('Helo!'))
  await choose('Delete')
  await userEvent.click(await screen.findByRole('button', { name: 'Delete' }))
  await waitFor(() => expect(field().value).toBe('Half a tho'))

  // A photo is a comment of its own.
  URL.createObjectURL = () => 'data:,oar'
  vi.spyOn(navigation, 'push').mockResolvedValueOnce([new File(['oar'], 'oar.jpg')])
  await userEvent.click(field())
  await userEvent.click(screen.getByRole('button', { name: 'Add a photo' }))
  await waitFor(() => expect(backend.tables.comments.all()).toMatchObject([{ id: 2 }]))
  expect(field().value).toBe('Half a tho')
})

test('what somebody else has deleted leaves the screen with a word', async () => {
  const { backend, announcementId, first } = await openComments('Helo')
  Element.prototype.animate = vi.fn()
  const toasts = () => shownToasts().map(({ toast }) => toast)
  backend.tables.comments.delete(first?.id ?? 0)
  await userEvent.click(screen.getByRole('button', { name: /^Like/ }))
  await waitFor(() => expect(screen.queryByText('Helo')).toBeNull())
  expect(toasts()).toMatchObject([{ text: 'This comment no longer exists.' }])

  backend.tables.announcements.delete(announcementId)
  await userEvent.type(field(), 'Hello{Enter}')
  await waitFor(() => expect(toasts().at(-1)).toMatchObject({ text: 'This post no longer exists.' }))
  await waitFor(() => expect(screen.queryByRole('textbox', { hidden: true })).toBeNull())
  await screen.findByText('Your comment could not be sent')
  await userEvent.click(screen.getByRole('button', { name: 'Discard' }))
  await waitFor(() => expect(screen.queryByText('Your comment could not be sent')).toBeNull())
})

// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { shownToasts } from '../../design/toasts/toast'
import { createTestApp } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { TakeDraft, UpdateMessageInfo } from '../chats/messagesOperations'
import { receiveShared } from './receiveShared'

URL.createObjectURL = () => 'blob:shared'
const named = (name: string) => ({ name, open: async () => new File(['a'], name) })
const pictures = (count: number) => Array.from({ length: count }, (_, index) => named(`${index}.PNG`))

test.each([
  ['a text', { text: 'See you at six', files: [] }, { text: 'See you at six' }, undefined],
  ['a link of ours', { text: 'https://links.test/x', files: [] }, undefined, undefined],
  ['pictures', { text: 'ignored', files: pictures(2) }, { files: 2 }, undefined],
  ['too many', { files: pictures(12) }, { files: 9 }, /^A maximum of 9 attachments/],
  ['some that can’t be sent', { files: [named('a.zip'), ...pictures(2)] }, { files: 2 }, /Other file types/],
  ['nothing that can be sent', { files: [named('a.zip')] }, undefined, /^Only images and text .* chat$/],
])('%s shared from another app', async (_, item, draft, toast) => {
  const { store } = await createTestApp()
  // What was being written in a chat stays there.
  const begun = { text: 'Psst' }
  store.dispatch(TakeDraft({ chatId: 1 }))
  store.dispatch(UpdateMessageInfo(begun))
  const returnTo = vi.fn()
  await receiveShared(item, { store, navigation: { returnTo }, linkHost: 'links.test' })
  const { text, media } = store.getState().messages.info
  expect({ text, files: media.length }).toEqual({ files: 0, ...(draft ?? begun) })
  expect(returnTo).toHaveBeenCalledTimes(draft ? 1 : 0)
  const newest = () => shownToasts().at(-1)?.toast
  if (toast) await waitFor(() => expect(newest()).toMatchObject({ text: expect.stringMatching(toast) }))
})

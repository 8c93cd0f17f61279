// @vitest-environment jsdom
import { act, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { createRef } from 'react'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { PresentedViews } from '../../design/present'
import { shownToasts } from '../../design/toasts/toast'
import { ServicesContext } from '../../store/hooks'
import { createTestApp } from '../../testing/app'
import { waitFor } from '../../testing/waiting'
import { type ChatInput, ChatsInputField } from './ChatsInputField'
import { selectThread } from './messagesSelectors'

async function openField() {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  URL.createObjectURL = () => 'blob:picture.png'
  const { store, services } = await createTestApp()
  const input = createRef<ChatInput>()
  render(
    <Provider store={store}>
      <ServicesContext value={services}>
        <ChatsInputField chatId={1} onSaid={() => {}} ref={input} />
        <PresentedViews />
      </ServicesContext>
    </Provider>,
  )
  return { store, input }
}

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox')
const attached = () => screen.queryAllByRole('button', { name: /^Remove/ }).length

/** Returns whether the field is left to paste it by itself. */
function paste(count: number, types = ['Files']) {
  const files = Array.from({ length: count }, (_, index) => new File(['…'], `${index}.png`))
  return fireEvent.paste(field(), { clipboardData: { files, types } })
}

test('what a change interrupted comes back with its pictures, and the change is never lost unasked', async () => {
  const { store, input } = await openField()
  await userEvent.type(field(), 'At five?{Enter}')
  await waitFor(() => expect(selectThread(store.getState(), 1)).toMatchObject([{ id: 1 }]))
  const [message] = selectThread(store.getState(), 1)
  if (!message) throw new Error('Nothing was said')

  await userEvent.type(field(), 'Half a tho')
  paste(1)
  await waitFor(() => expect(attached()).toBe(1))
  await act(async () => input.current?.edit(message))
  expect([field().value, attached()]).toEqual(['At five?', 0])
  await userEvent.type(field(), '!')

  for (const [choice, text, pictures] of [
    ['Cancel', 'At five?!', 0],
    ['Discard', '@Ann Half a tho', 1],
  ] as const) {
    await act(async () => void input.current?.reply(message))
    await userEvent.click(await screen.findByRole('button', { name: choice }))
    await waitFor(() => expect([field().value, attached()]).toEqual([text, pictures]))
  }
})

test('a message takes ten pasted pictures, but none that come with a text', async () => {
  await openField()
  expect(paste(1, ['text/plain', 'Files'])).toBe(true)
  expect(paste(9)).toBe(false)
  await waitFor(() => expect(attached()).toBe(9))
  paste(3)
  await waitFor(() => expect(attached()).toBe(10))
  paste(1)
  expect(shownToasts().at(-1)?.toast).toMatchObject({ text: 'You can attach up to 10 files' })
})

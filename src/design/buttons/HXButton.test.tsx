// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { HXButton } from './HXButton'

test.each([
  ['ready', {}, 1],
  ['disabled', { isEnabled: false }, 0],
  ['loading', { isLoading: true }, 0],
])('a %s button', async (_, props, presses) => {
  const save = vi.fn()
  // jsdom doesn't implement form submission, so the default action is stopped once the event is
  // counted.
  const send = vi.fn((event) => event.preventDefault())
  render(
    <form onSubmit={send}>
      <HXButton type="primary" label="Save" onPressed={save} submits {...props} />
    </form>,
  )
  const button = screen.getByRole('button')
  // Without this, user-event would throw on a button whose styles turn pointer events off.
  await userEvent.click(button, { pointerEventsCheck: 0 })
  // One click must both call the handler and submit the form, or do neither.
  expect([save.mock.calls.length, send.mock.calls.length]).toEqual([presses, presses])
})

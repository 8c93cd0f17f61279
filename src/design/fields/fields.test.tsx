// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { HXEmailField } from './HXEmailField'
import { HXPasswordField } from './HXPasswordField'
import { HXPhoneField } from './HXPhoneField'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import { PhoneNumberFilteringFormatter } from './phoneFormatters'

const email = () => screen.getByLabelText<HTMLInputElement>('Email')
const phone = () => screen.getByLabelText<HTMLInputElement>('Phone')
const password = () => screen.getByLabelText<HTMLInputElement>('Password')

function SignUp({ send, leave }: { send?: () => void; leave?: (password: string) => void }) {
  const [values, setValues] = useState({ email: '', phone: '', password: '' })
  const set = (name: string) => (text: string) => setValues({ ...values, [name]: text })
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault()
        send?.()
      }}
    >
      <HXEmailField label="Email" value={values.email} onChanged={set('email')} />
      <HXPhoneField label="Phone" value={values.phone} onChanged={set('phone')} />
      <HXPasswordField
        label="Password"
        autoComplete="new-password"
        value={values.password}
        onChanged={set('password')}
        onSubmitted={leave}
      />
      <button type="submit">Send</button>
    </form>
  )
}

test('a form with faults is not sent: it says what is wrong and moves to the first fault', async () => {
  const send = vi.fn()
  render(<SignUp send={send} />)
  await userEvent.type(phone(), '555 123 4567')
  await userEvent.click(screen.getByText('Send'))
  expect(send).not.toHaveBeenCalled()
  expect(document.activeElement).toBe(email())
  expect(screen.queryByText('Phone number is required')).toBeNull()
  const message = screen.getByText('Email is required')
  expect(email().getAttribute('aria-describedby')).toBe(message.id)
  expect(email().getAttribute('aria-invalid')).toBe('true')

  await userEvent.type(email(), 'lea@example.com')
  expect(email().getAttribute('aria-invalid')).toBeNull()
  await userEvent.click(screen.getByText('Send'))
  expect(send).toHaveBeenCalledOnce()
})

test('a message comes when a field is left, not while somebody types, and goes when the text is right', async () => {
  render(<SignUp />)
  await userEvent.type(email(), 'lea@example.con')
  expect(screen.queryByText(/valid domain/)).toBeNull()
  await userEvent.tab()
  expect(screen.getByText('Email must end with a valid domain (.com, .net, .org, etc.)')).toBeDefined()
  await userEvent.type(email(), '{Backspace}m')
  expect(screen.queryByText(/valid domain/)).toBeNull()
})

test('Enter goes to the next field, or to whoever asked for it', async () => {
  const leave = vi.fn()
  const send = vi.fn()
  render(<SignUp leave={leave} send={send} />)
  await userEvent.type(email(), 'lea@example.com{Enter}5551234567{Enter}secret{Enter}')
  expect([email().value, phone().value]).toEqual(['lea@example.com', '(555) 123-4567'])
  expect(leave).toHaveBeenCalledExactlyOnceWith('secret')
  expect(send).not.toHaveBeenCalled()
})

test('the eye shows a password and leaves the focus where it is', async () => {
  render(<SignUp />)
  await userEvent.click(email())
  await userEvent.click(screen.getByLabelText('Show password'))
  expect(password().type).toBe('text')
  expect(document.activeElement).toBe(email())
  await userEvent.click(screen.getByLabelText('Hide password'))
  expect(password().type).toBe('password')
})

function Field(props: Partial<HXTextFieldProps>) {
  const [text, setText] = useState(props.value ?? '')
  return <HXTextField aria-label="Field" {...props} value={text} onChanged={setText} />
}
const field = () => screen.getByLabelText<HTMLInputElement>('Field')

test('a refused keystroke changes nothing, not even the cursor', async () => {
  render(<Field inputFormatters={[PhoneNumberFilteringFormatter]} value="+49301" />)
  await userEvent.type(field(), 'x 2', { initialSelectionStart: 3, initialSelectionEnd: 3 })
  expect(field().value).toBe('+492301')
})

test('a read-only field takes no focus', async () => {
  render(<Field readOnly value="HARBOUR" />)
  await userEvent.tab()
  await userEvent.click(field())
  expect(document.activeElement).toBe(document.body)
})

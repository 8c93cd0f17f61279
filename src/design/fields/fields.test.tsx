// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import {
  DecimalTextInputFormatter,
  digitsOnly,
  FeetInchesTextInputFormatter,
  LimitRangeTextInputFormatter,
} from '../text/inputFormatters'
import { emailFormatters, HXEmailField } from './HXEmailField'
import { HXPasswordField } from './HXPasswordField'
import { HXPhoneField } from './HXPhoneField'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import { PhoneFormatter, PhoneNumberFilteringFormatter } from './phoneFormatters'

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

const grouped = [digitsOnly, LimitRangeTextInputFormatter({ max: 999_999, thousandsSeparator: true })]
const decimal = [DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 2 })]
const unit = [...grouped, (text: string) => text && `${text} m`]

// "|" is the cursor.
test.each([
  ['5|,000', '{Backspace}6', grouped, '6,000'],
  ['5|,000 m', '{Backspace}6', unit, '6,000 m'],
  ['12|,345', '9{Backspace}8', grouped, '128,345'],
  ['1,|234', '{Backspace}{Backspace}', grouped, '234'],
  ['1|,234', '{Delete}{Delete}', grouped, '134'],
  ['(54|5) 123-4567', '{Backspace}6', [PhoneFormatter], '(565) 123-4567'],
  ['(545) 1|23-4567', '{Backspace}9', [PhoneFormatter], '(545) 923-4567'],
  ['(545) 1|23-4567', '{Backspace}{Backspace}', [PhoneFormatter], '(542) 345-67'],
  ['12|5', ',7{Backspace}', decimal, '12.5'],
  ['9.5|', ' 1/2', decimal, '9.51'],
  ['5|\'11"', '{Backspace}6', [FeetInchesTextInputFormatter], `6'11"`],
  ['5|\'10"', '{Backspace}6', [FeetInchesTextInputFormatter], `6'10"`],
  ['5|.5', '{Backspace}6', decimal, '6.5'],
  ['.|5', '{Delete}', decimal, ''],
  ['+49|301', 'x 2', [PhoneNumberFilteringFormatter], '+492301'],
  ['lea|@example.com', ' 2', emailFormatters, 'lea2@example.com'],
])('%s is corrected where the cursor stands', async (before, keys, inputFormatters, after) => {
  render(<Field inputFormatters={inputFormatters} value={before.replace('|', '')} />)
  const at = before.indexOf('|')
  await userEvent.type(field(), keys, { initialSelectionStart: at, initialSelectionEnd: at })
  expect(field().value).toBe(after)
})

test('a read-only field takes no focus', async () => {
  render(<Field readOnly value="HARBOUR" />)
  await userEvent.tab()
  await userEvent.click(field())
  expect(document.activeElement).toBe(document.body)
})

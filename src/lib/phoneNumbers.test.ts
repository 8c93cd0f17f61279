import { afterEach, expect, test, vi } from 'vitest'
import { formatPhoneInput, phoneNumberError, plainPhoneInput } from './phoneInput'
import { formatPhoneNumber, toE164 } from './phoneNumbers'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['', ''],
  ['555', '(555'],
  ['555 12', '(555) 12'],
  ['(555) 123-', '(555) 123'],
  ['5551234567', '(555) 123-4567'],
  ['555123456789', '(555) 123-4567-89'],
  ['+44 20 7946 0018', '+442079460018'],
  ['12345678901234567890', '(123) 456-7890-12345'],
])('typing %j shows %j', (typed, shown) => {
  expect(formatPhoneInput(typed)).toBe(shown)
})

test('what may be typed and what is enough', () => {
  expect(['', '+', '0049', '1+', ' +1 (555) 12x'].map(plainPhoneInput)).toEqual([
    '',
    '+',
    '0049',
    '1',
    '+155512',
  ])
  expect([undefined, ' ', '+1 (555)', '555-1234'].map(phoneNumberError)).toEqual([
    'Phone number is required',
    'Phone number is required',
    'Phone number must be valid',
    undefined,
  ])
})

test.each([
  ['(617) 555-0123', '+16175550123', '+1 617 555 0123'],
  ['1 617 555 0123', '+16175550123', '+1 617 555 0123'],
  ['+44 (0)20 7946 0018', '+442079460018', '+44 20 7946 0018'],
  ['555-1234', '+15551234', '+15551234'],
])('%s is stored as %s and shown as %s', (typed, stored, shown) => {
  expect(toE164(typed)).toBe(stored)
  expect(toE164(stored)).toBe(stored)
  expect(formatPhoneNumber(stored)).toBe(shown)
})

test.each([
  ['de', '0151 23456789', '015123456789', '+4915123456789'],
  ['en-GB', '07700 900123', '07700900123', '+447700900123'],
  ['es-ES', '612 34 56 78', '612345678', '+34612345678'],
  ['it-IT', '06 6982 1234', '0669821234', '+390669821234'],
  ['de-DE', '+1 617 555 0123', '+16175550123', '+16175550123'],
  ['en-CA', '416 555 0123', '(416) 555-0123', '+14165550123'],
  ['es-419', '617 555 0123', '6175550123', '+16175550123'],
])('on a device that speaks %s, %s is shown as %s and stored as %s', (language, typed, shown, stored) => {
  vi.stubGlobal('navigator', { language })
  expect(formatPhoneInput(typed)).toBe(shown)
  expect(phoneNumberError(shown)).toBeUndefined()
  expect(toE164(shown)).toBe(stored)
})

test('a device that speaks American English abroad asks for the country', () => {
  expect(phoneNumberError('0151 23456789')).toContain('country code')
  expect(phoneNumberError('+49 151 23456789')).toBeUndefined()
})

test('a text that is no phone number is shown as it is', () => {
  expect(formatPhoneNumber('ask the office')).toBe('ask the office')
})

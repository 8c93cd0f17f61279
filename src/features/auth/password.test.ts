import { expect, test } from 'vitest'
import { passwordValid } from './password'

test.each([
  ['  ', 'Missing value'],
  ['PassWord', 'Password cannot contain the word "password"'],
  ['Oars123', 'Password must be at least 8 characters long'],
  ['élan vital 8', 'Password must contain at least one uppercase letter'],
  ['Rowing at six', 'Password must contain at least one number'],
  ['Rowing at 6', 'Password must not contain spaces'],
  ['Rowing6am', undefined],
])('%j: %s', (password, message) => expect(passwordValid(password)).toBe(message))

import { isNullOrEmpty } from './texts'

// Words joined by single dots, "@", and a domain of at least two labels; letters of all alphabets.
const word = "[\\p{L}\\p{M}\\p{N}!#$%&'*+/=?^_`{|}~-]+"
const label = '[\\p{L}\\p{N}](?:[\\p{L}\\p{M}\\p{N}-]{0,61}[\\p{L}\\p{M}\\p{N}])?'
const address = new RegExp(`^${word}(?:\\.${word})*@${label}(?:\\.${label})+$`, 'u')

export const isEmailAddress = (text: string): boolean => address.test(text)

/** What is wrong with an e-mail address that somebody typed; nothing when it is valid. */
export function isValidEmail(text: string | undefined): string | undefined {
  if (isNullOrEmpty(text)) return 'Email is required'
  if (!isEmailAddress(text)) return 'Invalid Email'
  if (text.length > 255) return 'Too many Characters'
  if (/(\.con|gmail\.co)$/i.test(text)) {
    return 'Email must end with a valid domain (.com, .net, .org, etc.)'
  }
}

// Import this file lazily: its library is large.
import { parsePhoneNumberFromString } from 'libphonenumber-js/min'

/** Numbers without a country code are read as American ones. */
const homeCountry = 'US'

/** The one way to store a number: +15551234567. A number that was typed with its country code keeps it. */
export function toE164(text: string): string {
  const digits = text.replace(/\D/g, '')
  const hasCountry = /^\D*\+/.test(text)
  const number = parsePhoneNumberFromString(hasCountry ? `+${digits}` : digits, homeCountry)
  return number?.number ?? (hasCountry ? `+${digits}` : `+1${digits}`)
}

/** +1 555 123 4567; a text that is no phone number stays as it is. */
export function formatPhoneNumber(text: string): string {
  const number = parsePhoneNumberFromString(text, homeCountry)
  return number?.isPossible() ? number.formatInternational() : text
}

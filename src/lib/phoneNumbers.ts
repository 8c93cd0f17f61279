// Import this file lazily: its library is large.
import { getCountryCallingCode, isSupportedCountry, parsePhoneNumberFromString } from 'libphonenumber-js/min'
import { homeCountry } from './phoneInput'

/** A device may name a region that is no country, such as Latin America. */
function knownCountry() {
  const country = homeCountry()
  return isSupportedCountry(country) ? country : 'US'
}

/** The one way to store a number: +15551234567. A number that was typed with its country code keeps it. */
export function toE164(text: string): string {
  const digits = text.replace(/\D/g, '')
  const hasCountry = /^\D*\+/.test(text)
  const country = knownCountry()
  const number = parsePhoneNumberFromString(hasCountry ? `+${digits}` : digits, country)
  return number?.number ?? `+${hasCountry ? '' : getCountryCallingCode(country)}${digits}`
}

/** +1 555 123 4567; a text that is no phone number stays as it is. */
export function formatPhoneNumber(text: string): string {
  const number = parsePhoneNumberFromString(text, knownCountry())
  return number?.isPossible() ? number.formatInternational() : text
}

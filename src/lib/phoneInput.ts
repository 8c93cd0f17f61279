// What a phone field needs while somebody types. Reading and showing numbers of all countries is in
// phoneNumbers.ts, whose library is large.

const phoneCharacters = (text: string) => text.replace(/[^\d+]/g, '')

/** The device's country, to which numbers without a country code belong; the United States where it names none. */
export function homeCountry(): string {
  const language = globalThis.navigator?.language
  return (language && new Intl.Locale(language).maximize().region) || 'US'
}

const areNumbersAmerican = () => ['US', 'CA'].includes(homeCountry())

/** (555) 123-4567 as it is typed. Numbers that start with "+", and those of other countries, stay ungrouped. */
export function formatPhoneInput(text: string): string {
  const typed = phoneCharacters(text).slice(0, 15)
  if (!/^[1-9]/.test(typed) || !areNumbersAmerican()) return typed
  const [area, ...rest] = [typed.slice(0, 3), typed.slice(3, 6), typed.slice(6, 10), typed.slice(10)]
  const number = rest.filter((group) => group !== '').join('-')
  return number === '' ? `(${area}` : `(${area}) ${number}`
}

/** What may stand in a field that takes a bare number: digits, and "+" in front. */
export const plainPhoneInput = (text: string): string => text.trim().replace(/(?!^\+)\D/g, '')

/** The device may speak American English in another country: no American number begins with 0. */
export function countryCodeError(text: string): string | undefined {
  if (phoneCharacters(text).startsWith('0') && areNumbersAmerican())
    return 'Please begin with your country code, such as +44'
}

/** What is wrong with a typed phone number; nothing when it is valid. */
export function phoneNumberError(text: string | undefined): string | undefined {
  if (!text?.trim()) return 'Phone number is required'
  if (phoneCharacters(text).length <= 6) return 'Phone number must be valid'
  return countryCodeError(text)
}

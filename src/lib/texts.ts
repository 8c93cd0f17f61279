export const firstUpper = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

/** Wellness Check In, for "wellness check in". */
export const titleize = (text: string): string => text.split(' ').map(firstUpper).join(' ')

/** For the choice between "a" and "an". */
export const startsWithVowel = (text: string): boolean => /^[aeiou]/i.test(text)

/** Text of blanks only counts as empty. */
export const isNullOrEmpty = (text: string | null | undefined): text is null | undefined | '' => !text?.trim()

/** The text without blanks around it, or nothing when that leaves nothing. */
export const nullIfEmpty = (text: string | null | undefined): string | undefined => text?.trim() || undefined

/** A new team code, such as `'abc-defg-hij'`. */
export function getRandomString(): string {
  const letters = (count: number) =>
    Array.from({ length: count }, () => String.fromCharCode(97 + Math.floor(Math.random() * 26))).join('')
  return [3, 4, 3].map(letters).join('-')
}

const letters = 'abcdefghijklmnopqrstuvwxyz'

/** A code like "abc-defg-hij" for a new team. It admits people, so nobody must be able to guess it. */
export const createTeamCode = (): string =>
  [3, 4, 3].map((length) => Array.from({ length }, randomLetter).join('')).join('-')

function randomLetter(): string {
  const [value = 0] = crypto.getRandomValues(new Uint8Array(1))
  // The values left over after nine alphabets would favour the first letters.
  return value < 9 * letters.length ? letters.charAt(value % letters.length) : randomLetter()
}

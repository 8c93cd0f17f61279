import type { InputFormatter } from '../fields/HXTextField'

// Each returns the text to keep, or what stood there before, to refuse what was typed.

export const digitsOnly: InputFormatter = (text) => text.replace(/\D/g, '')

/**
 * Whether digits were only taken away. Whoever does so with the first one of 5,000 is about to write another one there:
 * what is left needn't be a number yet.
 */
function isDeleted(text: string, previous: string): boolean {
  const [left, all] = [text, previous].map((each) => each.replace(/[^\d.]/g, '')) as [string, string]
  const same = [...left].findIndex((character, index) => character !== all[index])
  return left.length < all.length && (same < 0 || all.endsWith(left.slice(same)))
}

interface Decimals {
  readonly maxDecimals: number
  readonly maxIntegerDigits: number
  /** A unit that may stand behind the number. */
  readonly suffix?: string
}

/** Takes a number with a point; a comma becomes one. */
export const DecimalTextInputFormatter = ({
  maxDecimals,
  maxIntegerDigits,
  suffix = '',
}: Decimals): InputFormatter => {
  const pattern = new RegExp(`^\\d{0,${maxIntegerDigits}}(\\.\\d{0,${maxDecimals}})?$`)
  return (text, previous) => {
    const typed = text.replaceAll(',', '.')
    // A blank stands only in front of a unit: 8 1/2 is no 81.
    const number = suffix ? typed.replace(suffix, '').trim() : typed
    if (number === '' || (number === '.' && isDeleted(typed, previous))) return ''
    return pattern.test(number) && (isDeleted(typed, previous) || !/^(0\d|\.)/.test(number))
      ? typed
      : previous
  }
}

interface Range {
  readonly max: number
  /** Writes 123456 as 123,456. */
  readonly thousandsSeparator?: boolean
}

/** Takes numbers up to `max`, without zeros in front. */
export const LimitRangeTextInputFormatter =
  ({ max, thousandsSeparator }: Range): InputFormatter =>
  (text, previous) => {
    const number = text.replace(/ .*|,/g, '')
    if ((/^0\d/.test(number) && !isDeleted(text, previous)) || Number(number) > max) return previous
    return thousandsSeparator ? number.replace(/\B(?=(\d{3})+(?!\d))/g, ',') : number
  }

function formatFeetInches(text: string, previous: string): string {
  if (/[^\d'"]/.test(text)) return previous
  const isMarkDeleted = (mark: string) => text !== previous && text === previous.replace(mark, '')
  const typed = digitsOnly(text, '')
  // The marks write themselves, so whoever deletes one means the digit before it.
  const digits = isMarkDeleted('"') || (isMarkDeleted("'") && typed.length === 1) ? typed.slice(0, -1) : typed
  if (digits === '') return ''
  if (!isDeleted(text, previous) && !/^[2-7]([1-9]|1[01])?$/.test(digits)) return previous
  return digits.length === 1 ? `${digits}'` : `${digits[0]}'${digits.slice(1)}"`
}

/** Takes a height and writes the marks: 5'11" */
export const FeetInchesTextInputFormatter = Object.assign(formatFeetInches satisfies InputFormatter, {
  /** In inches; nothing for an empty text. */
  parseText(text: string): number | undefined {
    const [feet, ...inches] = text.replace(/\D/g, '')
    return feet === undefined ? undefined : Number(feet) * 12 + Number(inches.join(''))
  },
  formatText(height: number | undefined): string {
    if (height === undefined) return ''
    const inches = height % 12
    return `${Math.floor(height / 12)}'${inches > 0 ? `${inches}"` : ''}`
  },
})

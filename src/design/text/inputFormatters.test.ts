import { expect, test } from 'vitest'
import type { InputFormatter } from '../fields/HXTextField'
import {
  DecimalTextInputFormatter,
  digitsOnly,
  FeetInchesTextInputFormatter,
  LimitRangeTextInputFormatter,
} from './inputFormatters'

/** Types key by key at the end; "<" deletes. */
function type(keys: string, formatters: readonly InputFormatter[], start = '') {
  let text = start
  for (const key of keys) {
    const typed = key === '<' ? text.slice(0, -1) : text + key
    text = formatters.reduce((next, format) => format(next, text), typed)
  }
  return text
}

const decimal = [DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 2 })]
const grouped = [digitsOnly, LimitRangeTextInputFormatter({ max: 999_999, thousandsSeparator: true })]
const year = [digitsOnly, LimitRangeTextInputFormatter({ max: 9999 })]

test.each([
  ['12,5', decimal, '12.5'],
  ['0.555', decimal, '0.55'],
  ['05', decimal, '0'],
  ['12345', decimal, '1234'],
  ['1500', grouped, '1,500'],
  ['1234567', grouped, '123,456'],
  ['123456<<<', grouped, '123'],
  ['05', grouped, '0'],
  ['20274', year, '2027'],
  ['5', [FeetInchesTextInputFormatter], `5'`],
  ['51', [FeetInchesTextInputFormatter], `5'1"`],
  ['511', [FeetInchesTextInputFormatter], `5'11"`],
  ['512', [FeetInchesTextInputFormatter], `5'1"`],
  ['850', [FeetInchesTextInputFormatter], `5'`],
  ['511<', [FeetInchesTextInputFormatter], `5'1"`],
  ['511<<<', [FeetInchesTextInputFormatter], ''],
])('typing %s', (keys, formatters, text) => {
  expect(type(keys, formatters)).toBe(text)
})

test.each([
  ['5', FeetInchesTextInputFormatter, `5'11"`, `5'`],
  ['85', FeetInchesTextInputFormatter, `5'11"`, `5'11"`],
  ['x', decimal[0], '9.0', '9.0'],
  ['.', decimal[0], '9.0', '9.0'],
  ['8 1/2', decimal[0], '9.0', '9.0'],
] as const)('%s over another text', (typed, format, before, after) => {
  expect(format?.(typed, before)).toBe(after)
})

test.each([71, 72, 61])('a height of %i inches survives being edited', (height) => {
  const { formatText, parseText } = FeetInchesTextInputFormatter
  expect(parseText(formatText(height))).toBe(height)
})

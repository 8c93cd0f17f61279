import { expect, test } from 'vitest'
import { windowSizeOf } from './windowSize'

test.each([
  [0, 'compact'],
  [599.9, 'compact'],
  [600, 'medium'],
  [839.9, 'medium'],
  [840, 'expanded'],
  [1199.9, 'expanded'],
  [1200, 'large'],
  [1599.9, 'large'],
  [1600, 'extraLarge'],
  [Number.POSITIVE_INFINITY, 'extraLarge'],
])('%d pixels are %s', (width, name) => {
  expect(windowSizeOf(width).name).toBe(name)
})

test('a width that is no number is refused', () => {
  expect(() => windowSizeOf(Number.NaN)).toThrow('Unsupported size: NaN')
})

import { expect, test } from 'vitest'
import { windowSizeOf } from './windowSize'

test('a width belongs to the class that begins with it', () => {
  expect([839.9, 840].map((width) => windowSizeOf(width).name)).toEqual(['medium', 'expanded'])
})

test('a width that is no number is refused', () => {
  expect(() => windowSizeOf(Number.NaN)).toThrow('Unsupported size: NaN')
})

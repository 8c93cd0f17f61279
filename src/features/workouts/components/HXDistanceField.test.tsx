// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import type { DistanceUnit } from '../../../lib/units'
import { HXDistanceField } from './HXDistanceField'

/**
 * The value with which the field was last rendered, so that a test can compare the meters kept
 * with the text shown.
 */
let meters: number | undefined

/**
 * Owns the meters as a form would: what the field reports comes back to it as its value.
 */
function Field({ unit, start }: { unit: DistanceUnit; start?: number }) {
  const [value, setValue] = useState(start)
  meters = value
  return <HXDistanceField meters={value} unit={unit} onChanged={setValue} />
}

const field = () => screen.getByRole<HTMLInputElement>('textbox')

test('the distance stays the same in another unit, and is edited in that one', async () => {
  const { rerender } = render(<Field unit="meters" />)
  await userEvent.type(field(), '2000')
  expect([field().value, meters]).toEqual(['2,000 m', 2000])

  // The mounted field gets another unit while its state stays at 2000.
  rerender(<Field unit="miles" />)
  expect([field().value, meters]).toEqual(['1.24 mi', 2000])
  await userEvent.clear(field())
  expect([field().value, meters]).toEqual(['', undefined])
  // The comma is accepted as a decimal sign, and 1.5 miles at 1609.34 meters are 2414.01.
  await userEvent.type(field(), '1,5')
  expect([field().value, meters]).toEqual(['1.5 mi', 2414.01])
})

test('Backspace takes digits, not the unit', async () => {
  render(<Field unit="kilometers" start={12_500} />)
  expect(field().value).toBe('12.50 km')
  // The three strokes take the 0, the 5 and the point, which leaves 12 for the new digit to
  // follow.
  await userEvent.type(field(), '{Backspace}{Backspace}{Backspace}5')
  expect([field().value, meters]).toEqual(['125 km', 125_000])
})

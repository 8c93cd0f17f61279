/*
 * Pins down the initials and colours for odd names: blanks, accents, emoji and none at all.
 */
import { expect, test } from 'vitest'
import { initialsOf } from './initials'

// A double blank makes the second word empty, hence "T" alone.
test.each([
  ['anna lee', 'AL', '#0000B4'],
  ['Anna Maria Lee', 'AM', '#0000B4'],
  ['kim', 'K', '#FFC8AF'],
  ['Kim', 'K', '#FFC896'],
  ['Two  blanks', 'T', '#538CD0'],
  ['  ', '', '#538CD0'],
  ['émile Öst', 'ÉÖ', '#538CD0'],
  ['🚣 Crew', '🚣C', '#538CD0'],
  ['constructor', 'C', '#92F846'],
  ['', '', '#E6E6E6'],
])('"%s" is %s on %s', (name, initials, color) => {
  expect(initialsOf(name)).toEqual({ initials, color })
})

import { expect, test } from 'vitest'
import { optionsFor } from './feedItemOptions'

test.each([
  ['an athlete', 'plain', 'athlete', false, 'share report'],
  ['a parent', 'video', 'parent', false, 'share download report'],
  ['a captain', 'workout', 'captain', false, 'share report remove'],
  ['a coach', 'video', 'coach', false, 'share download report remove'],
  ['its author', 'plain', 'athlete', true, 'share edit remove'],
  ['a coach who took part', 'workout', 'coach', true, 'share edit remove'],
] as const)('%s finds in the menu of a %s post what is theirs to do', (_, type, role, canEdit, options) => {
  expect(optionsFor(type, { role, canEdit }).join(' ')).toBe(options)
})

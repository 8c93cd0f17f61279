import { expect, test } from 'vitest'
import { type MembershipRole, roleSelection } from './membership'
import { roleField } from './membershipsSelectors'
import { optionsFor, type UserOption } from './userOption'

test.each<[string, MembershipRole, MembershipRole, boolean, boolean, MembershipRole[]]>([
  ['a coach their own', 'coach', 'coach', true, true, ['athlete', 'captain', 'coach']],
  ['a captain their own', 'captain', 'captain', true, false, ['captain']],
  ['a captain a coach’s', 'captain', 'coach', false, false, ['athlete']],
  ['a captain another captain’s', 'captain', 'captain', false, true, ['athlete', 'captain']],
  ['a coach a bot’s', 'coach', 'bot', false, false, ['athlete']],
  ['a supporter an athlete’s', 'supporter', 'athlete', false, false, ['athlete']],
  ['a bot anybody’s', 'bot', 'coach', false, true, ['athlete', 'captain', 'coach']],
])('the role field shows %s', (_, own, shown, isCurrentUser, isEnabled, availableOptions) => {
  expect(roleField(own, shown, isCurrentUser)).toEqual({ role: shown, isEnabled, availableOptions })
})

test('people give no role above their own, and never that of a parent or supporter', () => {
  expect(roleSelection('captain')).toEqual(['athlete', 'captain'])
  expect(roleSelection('bot')).toEqual(['athlete', 'captain', 'coach', 'bot'])
  expect(roleSelection('parent')).toEqual([])
})

test.each<[MembershipRole, MembershipRole, UserOption[]]>([
  ['captain', 'parent', ['promoteToCaptain', 'report']],
  ['captain', 'captain', ['demoteToAthlete', 'report']],
  ['captain', 'coach', ['report']],
  ['coach', 'athlete', ['promoteToCoach', 'promoteToCaptain', 'report', 'remove']],
  ['coach', 'captain', ['promoteToCoach', 'demoteToAthlete', 'report', 'remove']],
  ['coach', 'coach', ['demoteToCaptain', 'demoteToAthlete', 'report', 'remove']],
  ['coach', 'bot', ['report', 'remove']],
  ['bot', 'bot', ['demoteToCaptain', 'demoteToAthlete', 'report', 'remove']],
  ['athlete', 'athlete', ['report']],
  ['supporter', 'athlete', []],
])('a %s can do this about a %s', (viewer, shown, options) => {
  expect(optionsFor(viewer, shown)).toEqual(options)
})

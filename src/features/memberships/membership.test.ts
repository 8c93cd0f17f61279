import { expect, test } from 'vitest'
import { type MembershipRole, roleSelection } from './membership'
import { mayChangeRole } from './membershipsSelectors'
import { optionsFor, type UserOption } from './userOption'

test.each<[string, MembershipRole, MembershipRole, boolean, boolean]>([
  ['a coach changes their own role', 'coach', 'coach', true, true],
  ['a captain keeps their own', 'captain', 'captain', true, false],
  ['a captain can’t change a coach’s', 'captain', 'coach', false, false],
  ['a captain changes another captain’s', 'captain', 'captain', false, true],
  ['a coach can’t change a bot’s', 'coach', 'bot', false, false],
  ['a supporter can’t change an athlete’s', 'supporter', 'athlete', false, false],
])('%s', (_, own, shown, isCurrentUser, expected) => {
  expect(mayChangeRole(own, shown, isCurrentUser)).toBe(expected)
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

import { expect, test } from 'vitest'
import { createTeamCode } from './teamCode'

test('team codes are easy to type and all different', () => {
  const codes = Array.from({ length: 100 }, createTeamCode)
  for (const code of codes) expect(code).toMatch(/^[a-z]{3}-[a-z]{4}-[a-z]{3}$/)
  expect(new Set(codes).size).toBe(100)
})

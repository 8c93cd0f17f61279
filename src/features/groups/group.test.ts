import { expect, test } from 'vitest'
import { changesOf } from './group'
import { createTeamCode } from './teamCode'

const team = { name: 'Rowing', description: 'At six', picture: '/1.png', sport: 'rowing' } as const

test.each([
  ['nothing edited', {}, undefined],
  ['the same, but for blanks', { ...team, name: ' Rowing ', description: 'At six\n' }, undefined],
  ['another sport', { ...team, sport: 'running' }, { sport: 'running' }],
  ['an emptied description', { description: '  ' }, { description: '' }],
  ['a name and a picture', { name: ' Row ', picture: '/2.png' }, { name: 'Row', picture: '/2.png' }],
] as const)('%s', (_, info, changes) => {
  expect(changesOf(team, info)).toEqual(changes)
})

test('team codes are easy to type and all different', () => {
  const codes = Array.from({ length: 100 }, createTeamCode)
  for (const code of codes) expect(code).toMatch(/^[a-z]{3}-[a-z]{4}-[a-z]{3}$/)
  expect(new Set(codes).size).toBe(100)
})

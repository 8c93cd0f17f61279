import { expect, test } from 'vitest'
import { changesOf } from './group'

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

import { expect, test } from 'vitest'
import { activitiesFor } from './activity'

test('a team’s own activity comes first, the others as always', () => {
  expect(activitiesFor('swimming').slice(0, 5)).toEqual([
    'swimming',
    'rowingMachine',
    'rowingOnWater',
    'running',
    'cycling',
  ])
  expect(activitiesFor('other')).toHaveLength(9)
})

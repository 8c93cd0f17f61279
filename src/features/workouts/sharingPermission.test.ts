import { expect, test } from 'vitest'
import { everywhere, readSharingPermission } from './sharingPermission'

test('the rule on sharing is read from outside, and refused when it makes no sense', () => {
  expect(readSharingPermission({})).toEqual(everywhere)
  expect(readSharingPermission({ isInclusive: false, groupIds: [4, 9.8] })).toEqual({
    isInclusive: false,
    groupIds: [4, 9],
  })
  for (const value of [{ isInclusive: 'yes' }, { groupIds: 4 }, { groupIds: ['all'] }])
    expect(() => readSharingPermission(value)).toThrow(TypeError)
})

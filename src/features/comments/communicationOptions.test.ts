import { expect, test } from 'vitest'
import { optionsFor } from './communicationOptions'

test.each([
  ['one’s own', true, 'athlete', 'reply copy download edit delete'],
  ['another’s, for a captain', false, 'captain', 'reply copy download report delete'],
  ['another’s, for a parent', false, 'parent', 'reply copy download report'],
] as const)('what can be done with a message that is %s', (_, isOwn, role, actions) => {
  const options = optionsFor({ isOwn, role, text: 'Hi', links: ['https://files.test/a.pdf'] })
  expect(options.map(({ action }) => action).join(' ')).toBe(actions)
})

test('without a text or a file there is nothing to copy or to download', () => {
  const options = optionsFor({ isOwn: true, role: 'coach', text: '', links: [] })
  expect(options.map(({ action }) => action)).toEqual(['reply', 'edit', 'delete'])
})

// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { isUnreachable } from '../lib/failure'
import { toFailure } from '../store/failures'
import { tellOfMissingCode } from './showFailure'

test('what needs code that can’t be loaded fails like a call without a line, to be tried again', () => {
  tellOfMissingCode()
  const payload = new TypeError('Failed to fetch dynamically imported module: /assets/storage.js')
  window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload }))
  const failure = toFailure(payload)
  expect(isUnreachable(failure)).toBe(true)
  expect(failure.message).toContain('Check your connection')
})

import { afterEach, expect, test, vi } from 'vitest'
import { now, setNow } from '../src/lib/now'
import { hour, minute } from '../src/lib/spans'
import { createEvents } from './events'
import { serve } from './identity/testing'

afterEach(() => {
  setNow()
  vi.useRealTimers()
})

test('a device hears nothing more once its token has run out, or somebody was signed out', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const events = createEvents()
  const expiresAt = now() + hour
  const { address, close } = await serve((_, response) => {
    events.open('ann', response, expiresAt)
    return true
  })
  const streams = [await fetch(address), await fetch(address)]
  events.send('ann', 'One')
  events.end('ann')
  events.send('ann', 'Two')
  const [first, second] = await Promise.all(streams.map((stream) => stream.text()))
  expect([first, second]).toEqual(Array(2).fill(expect.stringMatching(/"One"\n\n$/)))

  const late = await fetch(address)
  setNow(expiresAt)
  vi.advanceTimersByTime(minute)
  events.send('ann', 'Three')
  expect(await late.text()).not.toContain('Three')
  await close()
})

import { once } from 'node:events'
import { request, type ServerResponse } from 'node:http'
import { setImmediate } from 'node:timers/promises'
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

test('the stream of a device that reads no more is let go some time after its end', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const events = createEvents()
  let stream: ServerResponse | undefined
  const { address, close } = await serve((_, response) => {
    stream = response
    events.open('ann', response)
    return true
  })
  await once(
    request(address)
      .on('error', () => {})
      .end(),
    'response',
  )
  // The connection takes in some megabytes before anything waits here.
  while (stream?.writableLength === 0) {
    events.send('ann', 'x'.repeat(1000))
    await setImmediate()
  }
  events.end('ann')
  vi.advanceTimersByTime(minute)
  await setImmediate()
  expect(stream?.destroyed).toBe(true)
  await close()
})

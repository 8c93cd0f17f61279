import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, expect, test, vi } from 'vitest'
import { createEvents } from '../../backend/events'
import { waitUntil } from '../testing/waiting'
import { deviceName } from './pushes'
import { followEvents } from './pushesLocal'

afterEach(() => void vi.useRealTimers())

test('a stream goes on with the newest token, brings or names what was missed, and ends at the sign-out', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const events = createEvents()
  const tokens: unknown[] = []
  const server = createServer((request, response) => {
    tokens.push(request.headers.authorization)
    events.open('ann', response)
  })
  await new Promise<void>((resolve) => server.listen(0, resolve))
  const opened = (count: number) => waitUntil(() => tokens.length === count)

  let tell: Parameters<Parameters<typeof followEvents>[0]['identity']['listen']>[0] = () => {}
  const ann = { uid: 'ann', isAnonymous: false, providers: [] }
  let token = 'first'
  const identity = {
    getToken: async () => token,
    listen(onUser: typeof tell) {
      tell = onUser
      onUser(ann)
      return () => {}
    },
  }
  const heard: unknown[] = []
  const address = `http://localhost:${(server.address() as AddressInfo).port}/events`
  const send = (id: number) => events.send('ann', { notification: { id, read: false } })
  const reopened = (count: number) => waitUntil(() => vi.advanceTimersByTime(2000) && tokens.length === count)
  // While the app starts.
  send(0)
  const stop = followEvents({ address, identity }, (event) => heard.push(event))

  await opened(1)
  await waitUntil(() => heard.length === 1)
  send(1)
  await waitUntil(() => heard.length === 2)
  server.closeAllConnections()
  send(2)
  await reopened(2)
  await waitUntil(() => heard.length === 3)

  token = 'second'
  tell(ann)
  await opened(3)
  send(3)
  await waitUntil(() => heard.length === 4)
  expect(heard).toEqual([
    { isBehind: true },
    ...[1, 2, 3].map((id) => ({ notification: { id, read: false } })),
  ])

  server.closeAllConnections()
  for (let number = 4; number < 200; number++) send(number)
  await reopened(4)
  await waitUntil(() => heard.at(-1) === 199 || heard.length > 100)
  expect(heard[4]).toEqual({ isBehind: true })

  tell(undefined)
  vi.advanceTimersByTime(60_000)
  expect(tokens).toEqual([...Array(2).fill('Bearer first'), ...Array(2).fill('Bearer second')])
  stop()
  server.closeAllConnections()
  server.close()
})

test.each([
  [
    'Mozilla/5.0 (Linux; Android 14; Pixel 8 Build/UD1A.230803.041; wv) AppleWebKit/537.36 Chrome/130',
    'Pixel 8',
  ],
  ['Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 Chrome/130 Mobile', 'K'],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15', 'Macintosh'],
  ['', 'Browser'],
])('%s is called %s', (userAgent, name) => {
  expect(deviceName(userAgent)).toBe(name)
})

import { request } from 'node:http'
import { expect, test } from 'vitest'
import { startServer } from './server'

test('other websites neither send anything to the back end nor read from it', async () => {
  const server = await startServer({ port: 0, page: () => false })
  const statusOf = (method: string, headers: Record<string, string>) =>
    new Promise<number | undefined>((resolve, reject) => {
      const sent = request(`${server.address}/faults`, { method, headers }, (response) => {
        response.resume()
        resolve(response.statusCode)
      })
      sent.on('error', reject).end()
    })

  for (const [status, method, headers] of [
    [200, 'POST', {}],
    [200, 'POST', { 'sec-fetch-site': 'same-origin' }],
    [403, 'POST', { 'sec-fetch-site': 'cross-site' }],
    [403, 'POST', { 'sec-fetch-site': 'same-site' }],
    [403, 'POST', { origin: 'http://localhost:1' }],
    [200, 'POST', { origin: server.address }],
    [200, 'GET', { 'sec-fetch-site': 'cross-site' }],
    [403, 'GET', { host: 'rebound.example:4300' }],
  ] as const)
    expect([await statusOf(method, headers), method, headers]).toEqual([status, method, headers])
  await server.close()
})

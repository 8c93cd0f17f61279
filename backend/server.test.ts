import { once } from 'node:events'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { type IncomingMessage, request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { startServer } from './server'
import { staticFiles } from './staticFiles'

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

test('a device that has stopped reading disturbs nobody, and is let go', async () => {
  const server = await startServer({ port: 0, page: () => false })
  const { events, tokens } = server.backend
  const headers = { authorization: `Bearer ${tokens.sign({ sub: 'ann' })}` }
  const tell = (times: number) => {
    for (let time = 0; time < times; time++) events.send('ann', 'x'.repeat(500_000))
  }
  for (const told of [5, 10, 15, 50]) {
    const sent = request(`${server.address}/events`, { headers }).end()
    const [stream] = (await once(sent, 'response')) as [IncomingMessage]
    const isClosed = new Promise((resolve) => stream.on('error', () => {}).on('close', resolve))
    tell(told)
    events.end('ann')
    tell(1)
    stream.resume()
    await isClosed
  }
  await server.close()
})

test('whoever has the app open keeps it while another build takes its place', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'halvex-app-'))
  writeFileSync(join(folder, 'index.html'), 'The app')
  const server = await startServer({ port: 0, page: staticFiles(folder) })
  rmSync(folder, { recursive: true })
  for (const [path, status] of [
    ['/', 200],
    ['/feed', 200],
    ['/assets/gone.js', 404],
  ] as const)
    expect([path, (await fetch(server.address + path)).status]).toEqual([path, status])
  await server.close()
})

test('a browser that was here before finds the code that it has compiled', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'halvex-app-'))
  writeFileSync(join(folder, 'index.html'), '<link rel="modulepreload" crossorigin href="/assets/start.js">')
  const server = await startServer({ port: 0, page: staticFiles(folder) })
  const open = async (tag = '') => {
    const { status, headers } = await fetch(server.address, { headers: { 'if-none-match': tag } })
    return { status, tag: headers.get('etag') ?? '', link: headers.get('link') }
  }
  const first = await open()
  expect(first).toMatchObject({ status: 200, link: null })
  expect(await open(first.tag)).toMatchObject({
    status: 304,
    link: '</assets/start.js>; rel=preload; as=script; crossorigin',
  })
  expect(await open('W/"an earlier build"')).toMatchObject({ status: 200, link: null })
  await server.close()
  rmSync(folder, { recursive: true })
})

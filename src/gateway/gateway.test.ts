import { once } from 'node:events'
import { createServer } from 'node:http2'
import type { AddressInfo } from 'node:net'
import { Code, ConnectError, type Transport } from '@connectrpc/connect'
import { connectNodeAdapter, createGrpcTransport } from '@connectrpc/connect-node'
import { afterEach, expect, test, vi } from 'vitest'
import { startServer } from '../../backend/server'
import { routesOf } from '../../backend/services'
import { Squads } from '../../protocol/gen/halvex/app/v3/squads_pb'
import { createTestBackend, type TestBackend } from '../testing/backend'
import { createGateway, createWebTransport } from './gateway'
import { retryDelay } from './retry'
import { dateFrom, dateOf, timeFrom, timestampOf } from './wire'

const report = (error: unknown) => {
  throw error
}

afterEach(() => vi.restoreAllMocks())

/** Loses the first answers after the gateway gave them, as a phone in a tunnel does. */
function losing(transport: Transport, count: number): Transport {
  let lost = 0
  return {
    ...transport,
    async unary(...call) {
      const answer = await transport.unary(...call)
      if (lost++ < count) throw new ConnectError('connection lost', Code.Unavailable)
      return answer
    },
  }
}

const squadNames = ({ tables }: TestBackend) => tables.squads.all().map(({ name }) => name)

test('a change whose answer was lost is asked for again, with a fresh token, and made once', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const backend = await createTestBackend()
  const { token } = backend.add('Ann', 'COACH')
  const getToken = vi.fn(async () => token)
  const gateway = createGateway({ transport: losing(backend.transport, 2), getToken, report })

  const squad = await gateway.client(Squads).createSquad({ groupId: 1, name: 'Novices' })
  expect(squad.name).toBe('Novices')
  expect(squadNames(backend)).toEqual(['Novices'])
  expect(getToken).toHaveBeenCalledTimes(3)
})

test('asked for again later, a change without an answer is made once; after another one it is made anew', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const backend = await createTestBackend()
  const { token } = backend.add('Ann', 'COACH')
  /** The squads as somebody reaches them who hears nothing of their first calls. */
  const inTunnel = (calls = 1) => {
    const transport = losing(backend.transport, 3 * calls)
    return createGateway({ transport, getToken: async () => token, report }).client(Squads)
  }
  const creating = inTunnel()
  await expect(creating.createSquad({ groupId: 1, name: 'Novices' })).rejects.toThrow('reached')
  await creating.createSquad({ groupId: 1, name: 'Novices' })
  expect(squadNames(backend)).toEqual(['Novices'])

  const renaming = inTunnel()
  const rename = (name: string) => renaming.updateSquad({ id: 1, name, updateMask: { paths: ['name'] } })
  await expect(rename('Juniors')).rejects.toThrow('reached')
  await rename('Seniors')
  await rename('Juniors')
  expect(squadNames(backend)).toEqual(['Juniors'])

  const undecided = inTunnel(2)
  const call = (name: string) => undecided.updateSquad({ id: 1, name, updateMask: { paths: ['name'] } })
  for (const name of ['Masters', 'Veterans']) await expect(call(name)).rejects.toThrow('reached')
  await call('Masters')
  expect(squadNames(backend)).toEqual(['Masters'])
})

test('gives up after three attempts, and at once when another attempt is no use', async () => {
  const backend = await createTestBackend()
  const { token } = backend.add('Ann', 'ATHLETE')
  const getToken = vi.fn(async () => token)
  const lost = createGateway({ transport: losing(backend.transport, 9), getToken, report })
  await expect(lost.client(Squads).listSquads({ groupId: 1 })).rejects.toMatchObject({
    code: Code.Unavailable,
  })
  expect(getToken).toHaveBeenCalledTimes(3)

  const refused = createGateway({ transport: backend.transport, getToken, report })
  await expect(refused.client(Squads).createSquad({ groupId: 1, name: 'Mine' })).rejects.toMatchObject({
    code: Code.PermissionDenied,
  })
  expect(getToken).toHaveBeenCalledTimes(4)
})

test.each([
  [0, 0, 0],
  [1, 300, 500],
  [2, 600, 1000],
  [40, 15_000, 15_000],
])('after failure %i it waits %i to %i ms', (attempt, least, most) => {
  expect(retryDelay(attempt, undefined, () => 0)).toBe(least)
  expect(retryDelay(attempt, undefined, () => 1)).toBe(most)
})

test('the same clients speak gRPC-Web over HTTP/1.1, where others may answer in its place, and gRPC over HTTP/2', async () => {
  const web = await startServer({ port: 0, page: () => false })
  const backend = await createTestBackend()
  const server = createServer(connectNodeAdapter({ routes: routesOf(backend) })).listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  const { token } = backend.add('Ann', 'COACH')

  const plain = createGateway({
    transport: createGrpcTransport({ baseUrl: `http://127.0.0.1:${port}` }),
    getToken: async () => token,
    report,
  })
  await plain.client(Squads).createSquad({ groupId: 1, name: 'Novices' })
  expect(squadNames(backend)).toEqual(['Novices'])

  const browser = createGateway({
    transport: createWebTransport(web.address),
    getToken: async () => 'forged',
    report,
  })
  const broken = new ReadableStream({ pull: (body) => body.error(new TypeError('network error')) })
  const grpc = { 'content-type': 'application/grpc-web+proto' }
  const words = { ...grpc, 'grpc-status': '14', 'grpc-message': 'upstream connect error' }
  const fetch = vi.spyOn(globalThis, 'fetch')
  for (const answer of [
    new Response(broken),
    new Response('<h1>Welcome to our hotel</h1>'),
    new Response('Slow down', { status: 429 }),
    new Response(null, { status: 500 }),
    new Response(new Uint8Array([0, 0, 0, 0, 9, 1]), { headers: grpc }),
    new Response(null, { headers: words }),
  ]) {
    fetch.mockClear().mockResolvedValueOnce(answer)
    await expect(browser.client(Squads).listSquads({ groupId: 1 })).rejects.toMatchObject({
      code: Code.Unauthenticated,
    })
    expect(fetch).toHaveBeenCalledTimes(2)
  }
  fetch.mockImplementation(async () => new Response(null, { headers: words }))
  await expect(browser.client(Squads).listSquads({ groupId: 1 })).rejects.toThrow('Halvex can’t be reached')
  fetch.mockRestore()
  await web.close()
  await expect(browser.client(Squads).listSquads({ groupId: 1 })).rejects.toMatchObject({
    code: Code.Unavailable,
  })
  server.close()
})

test('moments keep their microseconds’ floor, and calendar dates are the same day everywhere', () => {
  expect(timestampOf(-1)).toMatchObject({ seconds: -1n, nanos: 999_000_000 })
  expect(timeFrom(timestampOf(-1))).toBe(-1)
  expect(dateFrom(dateOf('2000-02-29'))).toBe('2000-02-29')
})

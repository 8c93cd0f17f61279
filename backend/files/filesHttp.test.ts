import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { hour } from '../../src/lib/spans'
import { createTestBackend } from '../../src/testing/backend'
import { waitUntil } from '../../src/testing/waiting'
import { serve } from '../identity/testing'
import { filesHttp } from './filesHttp'

/** Begins an upload in pieces, as phones do. */
async function beginUpload() {
  const folder = await mkdtemp(join(tmpdir(), 'files-'))
  const backend = await createTestBackend()
  const server = await serve(filesHttp(backend, folder))
  onTestFinished(async () => {
    await server.close()
    await rm(folder, { recursive: true })
  })
  const [ann, ben] = [backend.add('Ann'), backend.add('Ben')]
  const headersOf = (command: string, offset = 0, { token } = ann) => ({
    authorization: `Firebase ${token}`,
    'x-goog-upload-command': command,
    'x-goog-upload-offset': String(offset),
  })
  const begin = (size: number) =>
    fetch(`${server.address}/v0/b/files/o?name=prod/other/chat/${ann.firebaseUid}/start.txt`, {
      method: 'POST',
      headers: {
        ...headersOf('start'),
        'x-goog-upload-protocol': 'resumable',
        'x-goog-upload-header-content-length': String(size),
      },
    })
  const url = (await begin(10)).headers.get('x-goog-upload-url') ?? ''
  /** Tells how it was answered, and how much has arrived. */
  async function send(command: string, offset?: number, body?: string, by = ann) {
    const { status, headers } = await fetch(url, {
      method: 'POST',
      headers: headersOf(command, offset, by),
      body,
    })
    const [state, received] = ['status', 'size-received'].map((name) => headers.get(`x-goog-upload-${name}`))
    return state ? `${state} ${received}` : status
  }
  const stored = async () => {
    const names = await readdir(folder)
    return Promise.all(names.map((name) => readFile(join(folder, name), 'utf8')))
  }
  return { folder, ben, begin, url, headersOf, send, stored }
}

test('an upload that breaks off goes on where it was, for its author alone', async () => {
  const { ben, begin, url, headersOf, send, stored } = await beginUpload()
  expect((await begin(1024 ** 3 + 1)).status).toBe(413)
  expect(await send('upload', 0, 'Boats')).toBe('active 5')

  const broken = request(url, { method: 'POST', headers: { ...headersOf('upload', 5), 'content-length': 9 } })
  broken.on('error', () => {}).write(' in')
  await waitUntil(async () => (await stored())[0] === 'Boats in')
  broken.destroy()

  expect(await send('query')).toBe('active 5')
  expect(await send('upload', 8, ' six')).toBe(400)
  expect(await send('upload', 5, ' out', ben)).toBe(403)
  expect(await send('upload, finalize', 5, ' out')).toBe('final 9')
  expect(await send('finalize')).toBe('final 9')
  expect(await send('upload', 9, ' at six')).toBe(400)
  expect(await stored()).toEqual(['Boats out'])
})

test('an upload that fails, or never goes on, leaves nothing behind', async () => {
  const failing = await beginUpload()
  await failing.send('upload', 0, 'Boats')
  for (const name of await readdir(failing.folder)) await rm(join(failing.folder, name))
  expect(await failing.send('upload', 5, ' out')).toBe(500)
  expect(await failing.send('query')).toBe(404)

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const { folder, send } = await beginUpload()
  vi.advanceTimersByTime(0.9 * hour)
  await send('upload', 0, 'Boats')
  vi.advanceTimersByTime(0.9 * hour)
  expect(await send('query')).toBe('active 5')
  vi.advanceTimersByTime(0.2 * hour)
  vi.useRealTimers()
  await waitUntil(async () => (await readdir(folder)).length === 0)
  expect(await send('query')).toBe(404)
})

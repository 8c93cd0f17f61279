import { mkdtemp, readdir, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { deleteApp, getApps } from 'firebase/app'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { type Backend, createBackend } from '../../../backend/backend'
import { openData } from '../../../backend/data/data'
import { filesHttp } from '../../../backend/files/filesHttp'
import { identityHttp } from '../../../backend/identity/identityHttp'
import { serve } from '../../../backend/identity/testing'
import { waitUntil } from '../../testing/waiting'
import { createFirebaseIdentity } from '../identity/firebaseIdentity'
import type { IdentityService } from '../identity/identity'
import { readSettings } from '../settings'
import type { FileStorage } from './fileStorage'
import { createFirebaseStorage } from './firebaseStorage'

let folder: string
let backend: Backend
let server: Awaited<ReturnType<typeof serve>>
let identity: IdentityService
let storage: FileStorage

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'files-'))
  backend = createBackend(await openData())
  server = await serve(identityHttp(backend), filesHttp(backend, folder))
  const settings = readSettings({}, server.address)
  identity = createFirebaseIdentity(settings, async () => undefined)
  storage = createFirebaseStorage(settings, identity)
  await identity.signUp('ann@example.org', 'rowing')
})

afterEach(async () => {
  await Promise.all(getApps().map(deleteApp))
  await server.close()
  await rm(folder, { recursive: true })
})

const own = (name: string) => `prod/other/chat/${identity.current?.uid}/loyw3v28.path%3D${name}`
const bytes = (length: number) => Uint8Array.from({ length }, (_, index) => index % 251)

test('a large file arrives whole, in steps, and can be read in parts', async () => {
  const content = bytes(900_000)
  const steps: number[] = []
  const url = await storage.upload(own('start 1.mp4'), new Blob([content], { type: 'video/mp4' }), {
    onProgress: (percent) => steps.push(Math.round(percent)),
  })
  expect(steps.length).toBeGreaterThan(2)
  expect(steps.at(-1)).toBe(100)
  expect(url).toContain('path%253Dstart%201.mp4')

  const whole = await fetch(url)
  expect(whole.headers.get('content-type')).toBe('video/mp4')
  expect(whole.headers.get('content-disposition')).toBeNull()
  expect(Buffer.compare(Buffer.from(await whole.arrayBuffer()), content)).toBe(0)

  for (const [range, status, contentRange] of [
    ['bytes=100-199', 206, 'bytes 100-199/900000'],
    ['bytes=899990-', 206, 'bytes 899990-899999/900000'],
    ['bytes=-5', 206, 'bytes 899995-899999/900000'],
    ['bytes=899999-2000000', 206, 'bytes 899999-899999/900000'],
    ['bytes=900000-', 416, 'bytes */900000'],
  ] as const) {
    const part = await fetch(url, { headers: { range } })
    expect([part.status, part.headers.get('content-range')]).toEqual([status, contentRange])
    if (status === 206) {
      const [start = 0, end = 0] = contentRange.match(/\d+/g)?.map(Number) ?? []
      expect(new Uint8Array(await part.arrayBuffer())).toEqual(content.slice(start, end + 1))
    }
  }
})

test('a page or a drawing is saved, never shown', async () => {
  for (const [name, type] of [
    ['O’Neil (1).html', 'text/html'],
    ['face.svg', 'image/svg+xml'],
    ['odd', 'text/html; charset=utf-8\r\nx: y'],
  ] as const) {
    const url = await storage.upload(own(name), new Blob(['<script>alert(1)</script>']), {
      contentType: type,
    })
    const { headers } = await fetch(url)
    expect(headers.get('content-disposition')).toMatch(/^attachment; filename\*=UTF-8''[\w.%]+$/)
    expect(headers.get('x-content-type-options')).toBe('nosniff')
  }
})

test('files are written only by their owner, and read only by who knows the address', async () => {
  const url = await storage.upload(own('plan.pdf'), new Blob(['plan']))
  expect((await fetch(url.replace(/token=.*/, 'token=guess'))).status).toBe(401)

  const path = own('plan.pdf')
  await identity.signOut()
  await identity.signUp('bea@example.org', 'rowing')
  for (const attempt of [
    () => storage.upload(path, new Blob(['mine'])),
    () => storage.upload(path, new Blob([bytes(300_000)])),
    () => storage.upload(`prod/other/chat/../${identity.current?.uid}/x`, new Blob(['mine'])),
    () => storage.delete(path),
    () => storage.getDownloadUrl(path),
  ]) {
    await expect(attempt()).rejects.toMatchObject({ code: 'storage/unauthorized' })
  }
  expect(await (await fetch(url)).text()).toBe('plan')
})

test('a start without the records of files keeps the files', async () => {
  await storage.upload(own('a.txt'), new Blob(['one']))
  filesHttp(createBackend(await openData()), folder)
  expect(await readdir(folder)).toHaveLength(1)
})

test('a replaced or deleted file leaves nothing behind, nor does a broken upload', async () => {
  const first = await storage.upload(own('a.txt'), new Blob(['one']))
  const second = await storage.upload(own('a.txt'), new Blob([]))
  expect((await fetch(first)).status).toBe(401)
  expect(await (await fetch(second)).text()).toBe('')

  const canceled = new AbortController()
  const upload = storage.upload(own('b.txt'), new Blob([bytes(2_000_000)]), {
    signal: canceled.signal,
    onProgress: () => canceled.abort(),
  })
  await expect(upload).rejects.toMatchObject({ name: 'AbortError' })

  filesHttp(backend, folder)
  await waitUntil(async () => (await readdir(folder)).length === 1)
  await storage.delete(own('a.txt'))
  await waitUntil(async () => (await readdir(folder)).length === 0)
})

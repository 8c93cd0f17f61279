import { randomBytes } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { now } from '../../src/lib/now'
import { hour } from '../../src/lib/spans'
import type { Backend } from '../backend'
import { atMost, decodePath, HttpError, type HttpHandler, readBody, readJson, sendJson } from '../http'
import { type Bytes, bytesInFolder, bytesInMemory } from './bytes'
import { type StoredFile, sendContent } from './content'
import { readMultipart } from './multipart'

interface Upload {
  readonly id: string
  readonly path: string
  readonly contentType: string
  received: number
  finished: boolean
  readonly expiry: NodeJS.Timeout
}

const largestFile = 1024 ** 3
/** How long a phone may be without a connection and still go on with an upload. */
const patience = hour

/** File storage as the client library calls it in its emulator mode. Without a folder the files live in memory. */
export function filesHttp(backend: Backend, folder?: string): HttpHandler {
  const files = backend.data.values<StoredFile>('files')
  const bytes: Bytes = folder ? bytesInFolder(folder) : bytesInMemory()
  const uploads = new Map<string, Upload>()
  /** The ids of all bytes that belong to no file, not yet or no more. What a stop has left of them goes at the start. */
  const loose = backend.data.values<string>('looseBytes')
  for (const id of loose.all()) remove(id).catch(console.error)

  files.watch((before, after) => {
    if (!before || before.id === after?.id) return
    loose.put(before.id, before.id)
    removeOnceSaved(before.id).catch(console.error)
  })

  async function remove(id: string) {
    await bytes.delete(id)
    loose.delete(id)
  }

  /** The deletion of a file may fail after all, or not reach the disk. */
  async function removeOnceSaved(id: string) {
    await Promise.resolve()
    await backend.data.saved()
    if (loose.get(id)) await remove(id)
  }

  /** People write and delete under their own segment of `environment/type/place/uid/name`, and nowhere else. */
  function requireOwner(request: IncomingMessage, path: string) {
    const caller = backend.tokens.verify(request.headers.authorization?.replace(/^Firebase /, '') ?? '')
    if (!caller) throw new HttpError(401, 'Please sign in again')
    const segments = path.split('/')
    if (segments.length !== 5 || segments.includes('') || segments[3] !== caller.firebaseUid)
      throw new HttpError(403, 'This file is not yours')
    if (path.length > 500) throw new HttpError(400, 'The name of this file is too long')
  }

  async function begin(path: string, contentType: unknown): Promise<Upload> {
    if (String(contentType).length > 200) throw new HttpError(400, 'This is no type of a file')
    const started: Upload = {
      id: randomBytes(24).toString('hex'),
      path,
      contentType: String(contentType || ''),
      received: 0,
      finished: false,
      expiry: setTimeout(() => drop(started).catch(console.error), patience).unref(),
    }
    uploads.set(started.id, started)
    loose.put(started.id, started.id)
    await backend.data.saved()
    return started
  }

  async function drop({ id, finished, expiry }: Upload) {
    clearTimeout(expiry)
    uploads.delete(id)
    if (!finished) await remove(id)
  }

  async function receive(upload: Upload, source: AsyncIterable<Buffer>) {
    upload.expiry.refresh()
    const more = atMost(largestFile - upload.received, source)
    upload.received += await bytes.write(upload.id, upload.received, more)
  }

  async function finish(upload: Upload): Promise<StoredFile> {
    const { id, path, contentType, received } = upload
    const token = randomBytes(24).toString('base64url')
    const file = { id, path, contentType, size: received, token, createdAt: now() }
    backend.data.transaction(() => {
      files.put(path, file)
      loose.delete(id)
    })
    upload.finished = true
    await backend.data.saved()
    return file
  }

  /** Leaves nothing behind of an upload that fails, on a full disk say. One that was only interrupted goes on later. */
  async function attempt<Result>(upload: Upload, run: () => Promise<Result>): Promise<Result> {
    try {
      return await run()
    } catch (error) {
      const isInterrupted = (error as NodeJS.ErrnoException).code === 'ECONNRESET'
      if (!isInterrupted) await drop(upload)
      throw error
    }
  }

  async function upload(request: IncomingMessage, response: ServerResponse, url: URL, bucket: string) {
    const path = url.searchParams.get('name') ?? ''
    requireOwner(request, path)
    if (request.headers['x-goog-upload-protocol'] === 'resumable') {
      if (Number(request.headers['x-goog-upload-header-content-length']) > largestFile)
        throw new HttpError(413, 'This file is too large')
      const { contentType } = await readJson(request)
      const { id } = await begin(path, contentType)
      url.searchParams.set('upload_id', id)
      response.setHeader('x-goog-upload-status', 'active')
      response.setHeader('x-goog-upload-url', `http://${request.headers.host}${url.pathname}${url.search}`)
      sendJson(response, 200, {})
    } else {
      const { contentType, content } = readMultipart(
        request.headers['content-type'] ?? '',
        // Larger files come in pieces.
        await readBody(request),
      )
      const whole = await begin(path, contentType)
      const file = await attempt(whole, async () => {
        await receive(whole, Readable.from([content]))
        return finish(whole)
      })
      sendJson(response, 200, describe(file, bucket))
    }
  }

  async function resume(request: IncomingMessage, response: ServerResponse, id: string, bucket: string) {
    const known = uploads.get(id)
    if (!known) throw new HttpError(404, 'This upload is unknown')
    requireOwner(request, known.path)
    const command = String(request.headers['x-goog-upload-command'])
    const isMore = command.includes('upload')
    if (isMore && (known.finished || Number(request.headers['x-goog-upload-offset']) !== known.received))
      throw new HttpError(400, 'These bytes belong elsewhere')
    const file = await attempt(known, async () => {
      if (isMore) await receive(known, request)
      if (!command.includes('finalize') || known.finished) return undefined
      if (known.received === 0) await receive(known, Readable.from([]))
      return finish(known)
    })
    response.setHeader('x-goog-upload-status', known.finished ? 'final' : 'active')
    response.setHeader('x-goog-upload-size-received', known.received)
    sendJson(response, 200, file ? describe(file, bucket) : {})
  }

  return async (request, response, url) => {
    const [, bucket, name] = /^\/v0\/b\/([^/]+)\/o(?:\/(.+))?$/.exec(url.pathname) ?? []
    if (!bucket) return false
    if (request.method === 'POST') {
      const id = url.searchParams.get('upload_id')
      if (id) await resume(request, response, id, bucket)
      else await upload(request, response, url, bucket)
      return true
    }

    const path = decodePath(name ?? '')
    const file = files.get(path)
    const knowsAddress = file !== undefined && url.searchParams.get('token') === file.token
    if (request.method !== 'GET' || !knowsAddress) requireOwner(request, path)
    if (!file) throw new HttpError(404, 'There is no such file')
    if (request.method === 'DELETE') {
      files.delete(path)
      await backend.data.saved()
      response.writeHead(204).end()
    } else if (request.method !== 'GET') {
      throw new HttpError(405, 'Files can be uploaded, read and deleted')
    } else if (url.searchParams.get('alt') === 'media') {
      await sendContent(request, response, file, (start, end) => bytes.read(file.id, start, end))
    } else {
      sendJson(response, 200, describe(file, bucket))
    }
    return true
  }
}

const describe = ({ path, contentType, size, token, createdAt }: StoredFile, bucket: string) => ({
  name: path,
  bucket,
  contentType,
  size: String(size),
  downloadTokens: token,
  timeCreated: new Date(createdAt).toISOString(),
  updated: new Date(createdAt).toISOString(),
})

import { randomBytes } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import { now } from '../../src/lib/now'
import type { Backend } from '../backend'
import { decodePath, HttpError, type HttpHandler, readBody, readJson, sendJson } from '../http'
import { type Bytes, bytesInFolder, bytesInMemory } from './bytes'
import { type StoredFile, sendContent } from './content'
import { readMultipart } from './multipart'

interface Upload {
  readonly id: string
  readonly path: string
  readonly contentType: string
  received: number
  finished: boolean
}

/** File storage as the client library calls it in its emulator mode. Without a folder the files live in memory. */
export function filesHttp(backend: Backend, folder?: string): HttpHandler {
  const files = backend.data.values<StoredFile>('files')
  const bytes: Bytes = folder
    ? bytesInFolder(folder, new Set(files.all().map(({ id }) => id)))
    : bytesInMemory()
  const uploads = new Map<string, Upload>()

  /** People write and delete under their own segment of `environment/type/place/uid/name`, and nowhere else. */
  function requireOwner(request: IncomingMessage, path: string) {
    const caller = backend.tokens.verify(request.headers.authorization?.replace(/^Firebase /, '') ?? '')
    if (!caller) throw new HttpError(401, 'Please sign in again')
    const segments = path.split('/')
    if (segments.length !== 5 || segments.includes('') || segments[3] !== caller.firebaseUid)
      throw new HttpError(403, 'This file is not yours')
    if (path.length > 500) throw new HttpError(400, 'The name of this file is too long')
  }

  async function keep({ id, path, contentType, received }: Upload): Promise<StoredFile> {
    const replaced = files.get(path)
    const token = randomBytes(24).toString('base64url')
    const file = { id, path, contentType, size: received, token, createdAt: now() }
    files.put(path, file)
    await backend.data.saved()
    if (replaced) await bytes.delete(replaced.id)
    return file
  }

  function begin(path: string, contentType: unknown): Upload {
    const id = randomBytes(24).toString('hex')
    return { id, path, contentType: String(contentType || ''), received: 0, finished: false }
  }

  async function upload(request: IncomingMessage, response: ServerResponse, url: URL, bucket: string) {
    const path = url.searchParams.get('name') ?? ''
    requireOwner(request, path)
    if (request.headers['x-goog-upload-protocol'] === 'resumable') {
      const { contentType } = await readJson(request)
      const started = begin(path, contentType)
      uploads.set(started.id, started)
      url.searchParams.set('upload_id', started.id)
      response.setHeader('x-goog-upload-status', 'active')
      response.setHeader('x-goog-upload-url', `http://${request.headers.host}${url.pathname}${url.search}`)
      sendJson(response, 200, {})
    } else {
      const { contentType, content } = readMultipart(
        request.headers['content-type'] ?? '',
        await readBody(request, 32 * 1024 * 1024),
      )
      const whole = begin(path, contentType)
      whole.received = await bytes.write(whole.id, 0, Readable.from([content]))
      sendJson(response, 200, describe(await keep(whole), bucket))
    }
  }

  async function resume(request: IncomingMessage, response: ServerResponse, id: string, bucket: string) {
    const known = uploads.get(id)
    if (!known) throw new HttpError(404, 'This upload is unknown')
    requireOwner(request, known.path)
    const command = String(request.headers['x-goog-upload-command'])
    let file: StoredFile | undefined
    if (command.includes('upload')) {
      if (known.finished || Number(request.headers['x-goog-upload-offset']) !== known.received)
        throw new HttpError(400, 'These bytes belong elsewhere')
      known.received += await bytes.write(known.id, known.received, request)
    }
    if (command.includes('finalize') && !known.finished) {
      if (known.received === 0) await bytes.write(known.id, 0, Readable.from([]))
      file = await keep(known)
      known.finished = true
    }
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
      await bytes.delete(file.id)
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

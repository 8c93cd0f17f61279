import type { IncomingMessage, ServerResponse } from 'node:http'
import { Readable } from 'node:stream'
import type { Backend } from '../backend'
import { decodePath, HttpError, type HttpHandler, readBody, readJson, sendJson } from '../http'
import { type Bytes, bytesInFolder, bytesInMemory } from './bytes'
import { type StoredFile, sendContent } from './content'
import { looseBytes } from './looseBytes'
import { readMultipart } from './multipart'
import { createUploads, largestFile } from './uploads'

/** File storage as the client library calls it in its emulator mode. Without a folder the files live in memory. */
export function filesHttp(backend: Backend, folder?: string): HttpHandler {
  const files = backend.data.values<StoredFile>('files')
  const bytes: Bytes = folder ? bytesInFolder(folder) : bytesInMemory()
  const uploads = createUploads(backend.data, bytes, looseBytes(backend.data, bytes))

  /** People write and delete under their own segment of `environment/type/place/uid/name`, and nowhere else. */
  function requireOwner(request: IncomingMessage, path: string) {
    const caller = backend.tokens.verify(request.headers.authorization?.replace(/^Firebase /, '') ?? '')
    if (!caller) throw new HttpError(401, 'Please sign in again')
    const segments = path.split('/')
    if (segments.length !== 5 || segments.includes('') || segments[3] !== caller.firebaseUid)
      throw new HttpError(403, 'This file is not yours')
    if (path.length > 500) throw new HttpError(400, 'The name of this file is too long')
  }

  async function upload(request: IncomingMessage, response: ServerResponse, url: URL, bucket: string) {
    const path = url.searchParams.get('name') ?? ''
    requireOwner(request, path)
    if (request.headers['x-goog-upload-protocol'] === 'resumable') {
      if (Number(request.headers['x-goog-upload-header-content-length']) > largestFile)
        throw new HttpError(413, 'This file is too large')
      const { contentType } = await readJson(request)
      const { id } = await uploads.begin(path, contentType)
      url.searchParams.set('upload_id', id)
      response.setHeader('x-goog-upload-status', 'active')
      response.setHeader('x-goog-upload-url', `http://${request.headers.host}${url.pathname}${url.search}`)
      sendJson(response, 200, {})
    } else {
      // Larger files come in pieces.
      const body = await readBody(request)
      const { contentType, content } = readMultipart(request.headers['content-type'] ?? '', body)
      const whole = await uploads.begin(path, contentType)
      await uploads.receive(whole, Readable.from([content]))
      sendJson(response, 200, describe(await uploads.finish(whole), bucket))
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
    if (isMore) await uploads.receive(known, request)
    const isLast = command.includes('finalize') && !known.finished
    if (isLast && known.received === 0) await uploads.receive(known, Readable.from([]))
    const file = isLast && (await uploads.finish(known))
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

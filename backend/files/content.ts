import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'

export interface StoredFile {
  /** Where it lies among the bytes. */
  readonly id: string
  readonly path: string
  readonly contentType: string
  readonly size: number
  /** The part of the download address that can't be guessed: whoever knows it may read the file. */
  readonly token: string
  readonly createdAt: number
}

/** The types that a browser may show by itself. Others, pages or drawings with scripts above all, are only saved. */
const shown = /^(image\/(png|jpeg|gif|webp|avif|bmp|heic|heif)|video\/[\w.+-]+)$/

/** Sends a file, or the part of it that was asked for: players jump about in videos. */
export async function sendContent(
  request: IncomingMessage,
  response: ServerResponse,
  { path, contentType, size }: StoredFile,
  read: (start: number, end: number) => Readable,
) {
  const headers = {
    'content-type': /^[\w.+-]+\/[\w.+-]+$/.test(contentType) ? contentType : 'application/octet-stream',
    'x-content-type-options': 'nosniff',
    'accept-ranges': 'bytes',
    // A new upload gets a new address.
    'cache-control': 'private, max-age=31536000, immutable',
    ...(!shown.test(contentType) && {
      'content-disposition': `attachment; filename*=UTF-8''${fileName(path)}`,
    }),
  }
  const range = readRange(request.headers.range, size)
  if (range === 'outside') {
    response.writeHead(416, { 'content-range': `bytes */${size}` }).end()
    return
  }
  const { start, end } = range ?? { start: 0, end: size - 1 }
  response.writeHead(range ? 206 : 200, {
    ...headers,
    'content-length': end - start + 1,
    ...(range && { 'content-range': `bytes ${start}-${end}/${size}` }),
  })
  if (size === 0) response.end()
  // A player that has seen enough hangs up.
  else await pipeline(read(start, end), response).catch(() => response.destroy())
}

/** The one range of a request; a request for several gets the whole file. */
function readRange(header: string | undefined, size: number) {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!first && !last) return undefined
  const start = first ? Number(first) : Math.max(size - Number(last), 0)
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1
  return start > end ? 'outside' : { start, end }
}

/** The name that the file had on the device, as a header may hold it. */
const fileName = (path: string) =>
  encodeURIComponent(path.slice(path.lastIndexOf('/') + 1).replace(/^.*?\.path%3D/, '')).replace(
    /['()*]/g,
    (character) => `%${character.charCodeAt(0).toString(16)}`,
  )

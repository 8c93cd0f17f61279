import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { extname, join, normalize, sep } from 'node:path'
import { decodePath, type HttpHandler } from './http'

const types: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
}

/** The built app. An address that is no file is one of the app's pages. */
export function staticFiles(folder: string): HttpHandler {
  return async (request, response, url) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') return false
    const wanted = normalize(join(folder, decodePath(url.pathname)))
    const inside = wanted.startsWith(normalize(folder) + sep)
    const found = inside && (await stat(wanted).catch(() => undefined))?.isFile()
    if (!found && extname(url.pathname)) return false
    const path = found ? wanted : join(folder, 'index.html')
    const packed = await packedAs(path, request.headers['accept-encoding'])
    response.writeHead(200, {
      'content-type': types[extname(path)] ?? 'application/octet-stream',
      // Names of built files carry a hash of their content.
      'cache-control': url.pathname.startsWith('/assets/')
        ? 'public, max-age=31536000, immutable'
        : 'no-cache',
      ...(packed && { 'content-encoding': packed.encoding, vary: 'accept-encoding' }),
    })
    if (request.method === 'HEAD') response.end()
    else createReadStream(packed ? packed.path : path).pipe(response)
    return true
  }
}

const packings = [
  { ending: 'br', encoding: 'br' },
  { ending: 'gz', encoding: 'gzip' },
]

/** The smallest form of a file that the browser reads, as the build left it. */
async function packedAs(path: string, accepted = '') {
  for (const { ending, encoding } of packings) {
    const packed = { path: `${path}.${ending}`, encoding }
    const isRead = accepted.split(/[,;\s]+/).includes(encoding)
    if (isRead && (await stat(packed.path).catch(() => undefined))?.isFile()) return packed
  }
}

import { createHash } from 'node:crypto'
import { readdirSync, readFileSync } from 'node:fs'
import { extname, join, relative, sep } from 'node:path'
import { decodePath, type HttpHandler } from './http'

const types: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.txt': 'text/plain; charset=utf-8',
}

/**
 * The built app. An address that is no file is one of the app's pages. All of it is in memory: whoever has the app open
 * finds its pages there, also while another build takes their place on the disk.
 */
export function staticFiles(folder: string): HttpHandler {
  const files = readFolder(folder)
  const page = String(files.get('/index.html'))
  const etag = `W/"${createHash('sha256').update(page).digest('base64url')}"`
  return (request, response, url) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') return false
    const wanted = decodePath(url.pathname)
    if (!files.has(wanted) && extname(url.pathname)) return false
    const path = files.has(wanted) ? wanted : '/index.html'
    // Names of built files carry a hash of their content.
    response.setHeader(
      'cache-control',
      path.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    )
    if (path === '/index.html') response.setHeader('etag', etag)
    if (path === '/index.html' && request.headers['if-none-match'] === etag) {
      response.writeHead(304, { link: plainPreloads(page) }).end()
      return true
    }
    const accepted = request.headers['accept-encoding']?.split(/[,;\s]+/) ?? []
    const packing = packings.find(
      ({ ending, encoding }) => accepted.includes(encoding) && files.has(path + ending),
    )
    response.writeHead(200, {
      'content-type': types[extname(path)] ?? 'application/octet-stream',
      ...(packing && { 'content-encoding': packing.encoding, vary: 'accept-encoding' }),
    })
    response.end(request.method === 'HEAD' ? undefined : files.get(path + (packing?.ending ?? '')))
    return true
  }
}

/**
 * Asks for the page's modules as for plain scripts, which is how Chromium finds the code that it has compiled from them. It
 * is for browsers that were here before; others compile modules while they come in. See `scripts/build/compiledCode.ts`.
 */
const plainPreloads = (page: string): string =>
  [...page.matchAll(/<link rel="modulepreload" crossorigin href="([^"]+)">/g)]
    .map(([, address]) => `<${address}>; rel=preload; as=script; crossorigin`)
    .join(', ')

/** The smaller forms of a file that the build has left, the smallest first. */
const packings = [
  { ending: '.br', encoding: 'br' },
  { ending: '.gz', encoding: 'gzip' },
]

/** The files of a folder, by their addresses. */
const readFolder = (folder: string): ReadonlyMap<string, Buffer> =>
  new Map(
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile())
      .map(({ parentPath, name }) => {
        const path = join(parentPath, name)
        return [`/${relative(folder, path).split(sep).join('/')}`, readFileSync(path)]
      }),
  )

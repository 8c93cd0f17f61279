import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { day, minute } from '../src/lib/spans'
import { type Backend, createBackend } from './backend'
import { openData } from './data/data'
import { portraits } from './demo/portraits'
import { createFaults } from './faults'
import { filesHttp } from './files/filesHttp'
import { gatewayHttp } from './gateway'
import { HttpError, type HttpHandler, sendJson } from './http'
import { identityHttp } from './identity/identityHttp'
import { consentPage } from './integrations/consentPage'
import { invitationLinks } from './invitationLinks'
import { followDeletions, tidyUp } from './leftovers'
import { takeOver } from './olderStores'
import { routesOf } from './services'
import { website } from './website'

interface ServerSettings {
  readonly port: number
  /** The folder for the data; without it they are gone with the process. */
  readonly dataFolder?: string
  /** Answers all requests that aren't the back end's: the built app, or a development server. */
  readonly page: HttpHandler
  /** Runs before anybody can call. */
  readonly prepare?: (backend: Backend) => Promise<void>
}

export interface Server {
  readonly address: string
  readonly backend: Backend
  close(): Promise<void>
}

/** Serves the app together with the gateway, the identity service and the file storage, on one port of this machine. */
export async function startServer({ port, dataFolder, page, prepare }: ServerSettings): Promise<Server> {
  const backend = createBackend(await openData(dataFolder))
  takeOver(backend)
  await prepare?.(backend)
  followDeletions(backend)
  const tidying = setInterval(() => tidyUp(backend).catch(console.error), day).unref()
  const handlers: readonly HttpHandler[] = [
    createFaults(),
    gatewayHttp(routesOf(backend)),
    events(backend),
    identityHttp(backend),
    filesHttp(backend, dataFolder && join(dataFolder, 'files')),
    portraits,
    consentPage(backend),
    invitationLinks(backend),
    website,
    page,
  ]
  const server = createServer((request, response) => void handle(handlers, request, response))
  // What takes long for a large team mustn't cost the others their connection.
  server.keepAliveTimeout = minute
  await new Promise<void>((resolve, reject) => {
    server.on('error', reject)
    server.listen(port, '127.0.0.1', resolve)
  })
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}`,
    backend,
    async close() {
      clearInterval(tidying)
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
      await backend.data.close()
    },
  }
}

async function handle(handlers: readonly HttpHandler[], request: IncomingMessage, response: ServerResponse) {
  try {
    response.setHeaders(protection)
    refuseOtherWebsites(request)
    const url = new URL(`http://localhost${request.url}`)
    for (const handler of handlers) if (await handler(request, response, url)) return
    sendJson(response, 404, { error: 'There is nothing at this address' })
  } catch (error) {
    // A caller who hung up waits for no answer.
    if (response.destroyed) return
    const known = error instanceof HttpError
    if (!known) console.error(error)
    // Nothing can follow on this connection while the rest of the request is still coming.
    if (!request.complete) response.shouldKeepAlive = false
    if (response.headersSent) response.destroy()
    else
      sendJson(response, known ? error.status : 500, {
        error: known ? error.message : 'Something went wrong',
      })
  }
}

/** No foreign scripts run in the app, and no other page shows it in a frame. Pictures may come from anywhere. */
const protection = new Headers({
  'content-security-policy': [
    "default-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    'img-src * data: blob:',
    'media-src * data: blob:',
    'connect-src * data: blob:',
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
    "frame-ancestors 'none'",
  ].join('; '),
  'referrer-policy': 'same-origin',
  'x-content-type-options': 'nosniff',
})

/**
 * Any page that a developer has open elsewhere can send requests to this machine, and one whose own name leads here
 * could read the answers. Links and pictures may come from anywhere.
 */
function refuseOtherWebsites({ method, headers }: IncomingMessage) {
  const { host = '', origin } = headers
  const isLocal = /^(localhost|127\.0\.0\.1)(:\d+)?$/.test(host)
  // Older browsers say only where a request comes from, and programs nothing.
  const site = headers['sec-fetch-site'] ?? (origin && origin !== `http://${host}` ? 'cross-site' : 'none')
  const isOwn = method === 'GET' || method === 'HEAD' || site === 'same-origin' || site === 'none'
  if (!isLocal || !isOwn) throw new HttpError(403, 'This address is for the app on this machine')
}

/** The stream on which the app hears what happened; it is opened with the ID token, like any call. */
const events =
  ({ events, tokens }: Backend): HttpHandler =>
  (request, response, url) => {
    if (url.pathname !== '/events') return false
    const identity = tokens.verify(request.headers.authorization?.replace(/^Bearer /, '') ?? '')
    if (identity) events.open(identity.firebaseUid, response, identity.expiresAt)
    else sendJson(response, 401, { error: 'Please sign in again' })
    return true
  }

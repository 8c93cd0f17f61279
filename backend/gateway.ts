import { promisify } from 'node:util'
import { gzip } from 'node:zlib'
import { Code, type ConnectRouter, createConnectRouter } from '@connectrpc/connect'
import {
  compressionBrotli,
  compressionGzip,
  universalRequestFromNodeRequest,
  universalResponseToNodeResponse,
} from '@connectrpc/connect-node'
import { type HttpHandler, sendFailure } from './http'

const largestCall = 1024 * 1024

/** What fits into one packet anyway isn't worth packing. */
const smallestPacked = 1400

const pack = promisify(gzip)

/**
 * Answers the calls of the gateway's services. Long answers come packed, and browsers unpack them by themselves: what tells
 * of a thousand people is a tenth then.
 */
export function gatewayHttp(routes: (router: ConnectRouter) => void): HttpHandler {
  const router = createConnectRouter({
    readMaxBytes: largestCall,
    // What no field holds would pass every bound, and be stored and shown with its record.
    binaryOptions: { readUnknownFields: false },
    acceptCompression: [compressionGzip, compressionBrotli],
    grpc: false,
  })
  routes(router)
  const methods = new Map(router.handlers.map((method) => [method.requestPath, method]))
  return async (request, response, url) => {
    if (!url.pathname.startsWith('/halvex.app.v3.')) return false
    const method = methods.get(url.pathname)
    if (!method) {
      response.writeHead(404).end()
      return true
    }
    // A large request is refused before it comes in: later it would block its connection.
    if (Number(request.headers['content-length']) > largestCall) {
      sendFailure(response, Code.ResourceExhausted, 'This is too large to be sent.')
      return true
    }
    const answer = await method(universalRequestFromNodeRequest(request, response, undefined, undefined))
    const parts: Uint8Array[] = []
    for await (const part of answer.body ?? []) parts.push(part)
    const plain = Buffer.concat(parts)
    const isPacked =
      plain.length > smallestPacked && /\bgzip\b/.test(String(request.headers['accept-encoding']))
    const header = new Headers(answer.header)
    if (isPacked) header.set('content-encoding', 'gzip')
    const body = only(isPacked ? await pack(plain) : plain)
    await universalResponseToNodeResponse({ ...answer, header, body }, response)
    return true
  }
}

async function* only(body: Uint8Array) {
  yield body
}

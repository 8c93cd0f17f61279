import type { IncomingMessage, ServerResponse } from 'node:http'

/** Answers the requests that concern it, and says whether it did. */
export type HttpHandler = (
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => boolean | Promise<boolean>

/** The body of a request; refuses one that is larger than `limit` bytes. */
export async function readBody(request: IncomingMessage, limit = 1024 * 1024): Promise<Buffer> {
  const chunks: Buffer[] = []
  for await (const chunk of atMost(limit, request)) chunks.push(chunk)
  return Buffer.concat(chunks)
}

/** The same bytes, as long as there are no more than `limit`. */
export async function* atMost(limit: number, source: AsyncIterable<Buffer>): AsyncIterable<Buffer> {
  let length = 0
  for await (const chunk of source) {
    length += chunk.length
    if (length > limit) throw new HttpError(413, 'This is too large')
    yield chunk
  }
}

export async function readJson(request: IncomingMessage): Promise<Record<string, unknown>> {
  const text = (await readBody(request)).toString()
  try {
    const value: unknown = text ? JSON.parse(text) : {}
    if (value && typeof value === 'object' && !Array.isArray(value)) return value as Record<string, unknown>
  } catch {}
  throw new HttpError(400, 'The request is no JSON object')
}

export function decodePath(path: string): string {
  try {
    return decodeURIComponent(path)
  } catch {
    throw new HttpError(400, 'This address is broken')
  }
}

export function sendJson(response: ServerResponse, status: number, body: unknown) {
  response.writeHead(status, { 'content-type': 'application/json', 'cache-control': 'no-store' })
  response.end(JSON.stringify(body))
}

/** Ends a call of the gateway with a gRPC status, before it has reached its service. */
export function sendFailure(response: ServerResponse, code: number, message: string) {
  response.writeHead(200, {
    'content-type': 'application/grpc-web+proto',
    'grpc-status': code,
    'grpc-message': message,
  })
  response.end()
}

export class HttpError extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message)
  }
}

import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { HttpError, type HttpHandler } from '../http'

/** Serves handlers to a test, for clients that need a real address. */
export async function serve(...handlers: readonly HttpHandler[]) {
  const server = createServer(async (request, response) => {
    try {
      const url = new URL(request.url ?? '/', 'http://localhost')
      for (const handler of handlers) if (await handler(request, response, url)) return
      response.writeHead(404).end()
    } catch (error) {
      response.writeHead(error instanceof HttpError ? error.status : 500).end(String(error))
    }
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}`,
    async close() {
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}

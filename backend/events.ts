import type { ServerResponse } from 'node:http'

/** One open stream per device of a signed-in user, on which the back end tells what happened. */
export interface Events {
  open(firebaseUid: string, response: ServerResponse): void
  send(firebaseUid: string, event: unknown): void
}

const heartbeat = 25_000

export function createEvents(): Events {
  const streams = new Map<string, Set<ServerResponse>>()
  return {
    open(firebaseUid, response) {
      const own = streams.get(firebaseUid) ?? new Set()
      streams.set(firebaseUid, own.add(response))
      response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' })
      response.write(':\n\n')
      // Proxies and phones drop a silent connection.
      const beat = setInterval(() => response.write(':\n\n'), heartbeat)
      response.on('close', () => {
        clearInterval(beat)
        own.delete(response)
        if (own.size === 0) streams.delete(firebaseUid)
      })
    },
    send(firebaseUid, event) {
      for (const response of streams.get(firebaseUid) ?? [])
        response.write(`data: ${JSON.stringify(event)}\n\n`)
    },
  }
}

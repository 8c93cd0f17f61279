import type { ServerResponse } from 'node:http'
import { now } from '../src/lib/now'

/** One open stream per device of a signed-in user, on which the back end tells what happened. */
export interface Events {
  /** A device that names the last event it got first hears what it missed. */
  open(firebaseUid: string, response: ServerResponse): void
  send(firebaseUid: string, event: unknown): void
}

const heartbeat = 25_000
const remembered = 100

interface Sent {
  readonly id: number
  readonly text: string
}

export function createEvents(): Events {
  const streams = new Map<string, Set<ServerResponse>>()
  const recent = new Map<string, readonly Sent[]>()
  // From the clock, so that no number comes again after a restart.
  let lastId = now()
  return {
    open(firebaseUid, response) {
      const own = streams.get(firebaseUid) ?? new Set()
      streams.set(firebaseUid, own.add(response))
      response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' })
      const lastHeard = Number(response.req.headers['last-event-id'] ?? lastId)
      const missed = (recent.get(firebaseUid) ?? []).filter(({ id }) => id > lastHeard)
      response.write(`id: ${lastId}\n\n${missed.map(({ text }) => text).join('')}`)
      // Proxies and phones drop a silent connection.
      const beat = setInterval(() => response.write(':\n\n'), heartbeat)
      response.on('close', () => {
        clearInterval(beat)
        own.delete(response)
        if (own.size === 0) streams.delete(firebaseUid)
      })
    },
    send(firebaseUid, event) {
      const id = ++lastId
      const text = `id: ${id}\ndata: ${JSON.stringify(event)}\n\n`
      recent.set(firebaseUid, [...(recent.get(firebaseUid) ?? []).slice(1 - remembered), { id, text }])
      for (const response of streams.get(firebaseUid) ?? []) response.write(text)
    },
  }
}

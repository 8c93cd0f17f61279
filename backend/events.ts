import type { IncomingMessage, ServerResponse } from 'node:http'
import { now } from '../src/lib/now'
import { minute } from '../src/lib/spans'

/** One open stream per device of a signed-in user, on which the back end tells what happened. */
export interface Events {
  /**
   * Tells a device what happens, until its token runs out. One that comes back names the last event that it got, and
   * hears first what it missed. If that isn't known any more, or something came while its app started, it hears that it
   * is behind.
   */
  open(firebaseUid: string, response: ServerResponse, expiresAt?: number): void
  /** Whether somebody has the app open, or had it until just now. */
  isHeard(firebaseUid: string): boolean
  send(firebaseUid: string, event: unknown): void
  /** Ends the streams of somebody who was signed out; devices that still may open another. */
  end(firebaseUid: string): void
}

const heartbeat = 25_000
/** The most bytes that wait for a slow device. One that has stopped reading hears the rest when it comes back. */
const mostWaiting = 1024 * 1024
const remembered = 100
const rememberedFor = 10 * minute

/** A change of what people know already is no news, nor is what they have read on another device. */
const isNews = (event: unknown) =>
  (event as { readonly notification?: { readonly read?: boolean } }).notification?.read === false

interface Listener {
  readonly streams: Set<ServerResponse>
  recent: readonly { readonly id: number; readonly text: string }[]
  /** The last event that is remembered no more. */
  forgotten: number
  forget?: NodeJS.Timeout
}

export function createEvents(): Events {
  // Only people who have the app open have a listener.
  const listeners = new Map<string, Listener>()
  /** When each person was last told of something new, also with the app closed. */
  const toldAt = new Map<string, number>()
  // The numbers of events go on from the clock, so that none comes again after a restart.
  let lastId = now()

  /** Whether a device has missed what nobody can tell it now. */
  function isBehind(firebaseUid: string, { forgotten }: Listener, { headers, url = '' }: IncomingMessage) {
    const lastHeard = headers['last-event-id']
    if (lastHeard) return Number(lastHeard) < forgotten
    const age = Number(new URL(url, 'http://localhost').searchParams.get('age'))
    return (toldAt.get(firebaseUid) ?? 0) > now() - age
  }

  return {
    open(firebaseUid, response, expiresAt = Infinity) {
      const listener = listeners.get(firebaseUid) ?? { streams: new Set(), recent: [], forgotten: lastId }
      listeners.set(firebaseUid, listener)
      clearTimeout(listener.forget)
      listener.streams.add(response)
      response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' })
      const lastHeard = Number(response.req.headers['last-event-id'] ?? lastId)
      const missed = listener.recent.filter(({ id }) => id > lastHeard)
      const first = isBehind(firebaseUid, listener, response.req) ? 'data: {"isBehind":true}\n' : ''
      response.write(`id: ${lastId}\n${first}\n${missed.map(({ text }) => text).join('')}`)
      // Proxies and phones drop a silent connection.
      const beat = setInterval(() => {
        // A device that reads no more never gets to the end of its stream.
        if (response.writableEnded) response.destroy()
        else if (now() < expiresAt) response.write(':\n\n')
        else response.end()
      }, heartbeat)
      response.on('close', () => {
        clearInterval(beat)
        listener.streams.delete(response)
        if (listener.streams.size > 0) return
        listener.forget = setTimeout(() => listeners.delete(firebaseUid), rememberedFor).unref()
      })
    },
    isHeard: (firebaseUid) => listeners.has(firebaseUid),
    send(firebaseUid, event) {
      const id = ++lastId
      if (isNews(event)) toldAt.set(firebaseUid, now())
      const listener = listeners.get(firebaseUid)
      if (!listener) return
      const text = `id: ${id}\ndata: ${JSON.stringify(event)}\n\n`
      if (listener.recent.length === remembered) listener.forgotten = listener.recent[0]?.id ?? id
      listener.recent = [...listener.recent.slice(1 - remembered), { id, text }]
      for (const response of listener.streams) {
        if (response.writableLength > mostWaiting) response.destroy()
        else if (!response.writableEnded) response.write(text)
      }
    },
    end(firebaseUid) {
      for (const response of listeners.get(firebaseUid)?.streams ?? []) response.end()
    },
  }
}

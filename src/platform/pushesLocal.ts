import type { IdentityService } from './identity/identity'
import type { Unsubscribe } from './inbox'
import { isObject, isText, type LocalStore } from './localStore'
import type { Pushes } from './pushes'
import type { Settings } from './settings'

interface Given {
  readonly settings: Settings
  readonly identity: Pick<IdentityService, 'listen' | 'getToken'>
  readonly localStore: LocalStore
}

/** Pushes on the stream of the local back end. They reach only an open app, so nobody ever taps one elsewhere. */
export function localPushes({ settings, identity, localStore }: Given): Pushes {
  const tokens = localStore.open('pushToken', isText)
  return {
    listen: (_, { onMessage, onChatMessage, onRead, onMissed }) =>
      followEvents({ address: `${settings.gateway}/events`, identity }, (event) => {
        if (!isObject(event)) return
        if (event.isBehind) onMissed()
        if (event.unread) onRead(event)
        if (!isObject(event.notification)) return
        const { notification, isPush } = event
        const { title, body, type } = notification
        if (isPush) onMessage({ notification, alert: { title: String(title), body: String(body) } })
        if (type === 'message') onChatMessage(notification)
      }),
    async getToken() {
      const token = tokens.get(0) ?? `local-${crypto.randomUUID()}`
      tokens.set(0, token)
      return token
    },
    listenForTokens: () => () => {},
    deleteToken: async () => tokens.delete(0),
    requestPermission: async () => true,
    setBadge: async (count) => globalThis.navigator?.setAppBadge?.(count),
  }
}

interface Stream {
  readonly address: string
  readonly identity: Given['identity']
}

/** The back end says something at least every 25 s. */
const longestSilence = 40_000
const pause = 2000

/**
 * Reads a stream of events as long as somebody is signed in, with their newest token. Whatever ends it, a lost
 * connection, a restart of the back end or the device's sleep, it is opened again and goes on where it ended.
 */
export function followEvents({ address, identity }: Stream, onEvent: (event: unknown) => void): Unsubscribe {
  let connection: AbortController | undefined
  let lastId = ''
  let silentSince = 0

  async function open() {
    connection?.abort()
    connection = new AbortController()
    const { signal } = connection
    silentSince = Date.now()
    try {
      const token = await identity.getToken()
      const headers = { authorization: `Bearer ${token}`, ...(lastId && { 'last-event-id': lastId }) }
      // The app's first answers may be as old as its start.
      const response = await fetch(`${address}?age=${Math.ceil(performance.now())}`, { signal, headers })
      if (response.ok && response.body) await read(response.body, signal)
    } catch {
      // It is opened again.
    }
    if (!signal.aborted) silentSince = 0
  }

  async function read(body: ReadableStream<Uint8Array>, signal: AbortSignal) {
    const reader = body.getReader()
    const decoder = new TextDecoder()
    let text = ''
    while (!signal.aborted) {
      const { done, value } = await reader.read()
      if (done) return
      silentSince = Date.now()
      const lines = (text + decoder.decode(value, { stream: true })).split('\n')
      text = lines.pop() ?? ''
      for (const line of lines) {
        if (line.startsWith('id: ')) lastId = line.slice(4)
        if (line.startsWith('data: ')) onEvent(JSON.parse(line.slice(6)))
      }
    }
  }

  const watch = setInterval(() => {
    if (connection && Date.now() - silentSince > longestSilence) void open()
  }, pause)
  const stopFollowing = identity.listen((user) => {
    if (user) {
      void open()
      return
    }
    connection?.abort()
    connection = undefined
    lastId = ''
  })
  return () => {
    stopFollowing()
    clearInterval(watch)
    connection?.abort()
  }
}

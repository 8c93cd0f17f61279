import type { DescService } from '@bufbuild/protobuf'
import type { Client, Transport } from '@connectrpc/connect'
import { Code, ConnectError, createClient } from '@connectrpc/connect'
import { createGrpcWebTransport } from '@connectrpc/connect-web'
import { retry } from './retry'
import { UnreadableRecord } from './wire'

/** The build that calls, as major × 100000 + minor × 1000 + patch. */
const buildNumber = () => {
  const [major = 0, minor = 0, patch = 0] = __APP_VERSION__.split('.').map(Number)
  return major * 100_000 + minor * 1000 + patch
}

const deadline = 30_000

/** The one way to the gateway: every feature's Api is made from it. */
export interface Gateway {
  client<Service extends DescService>(service: Service): Client<Service>
  /** Converts a list of messages; one that can't be read is reported and left out, never the whole list. */
  records<Message, Result>(messages: readonly Message[], read: (message: Message) => Result): Result[]
}

interface GatewaySettings {
  readonly transport: Transport
  /** The ID token of whoever is signed in now. It is asked for at every attempt, so that it is never stale. */
  readonly getToken: () => Promise<string | undefined>
  readonly report: (error: unknown) => void
}

export function createGateway({ transport, getToken, report }: GatewaySettings): Gateway {
  const reliable = withRetry(transport, getToken)
  const clients = new Map<DescService, Client<DescService>>()
  return {
    client<Service extends DescService>(service: Service) {
      const client = clients.get(service) ?? createClient<DescService>(service, reliable)
      clients.set(service, client)
      return client as Client<Service>
    },
    records: (messages, read) =>
      messages.flatMap((message) => {
        try {
          return [read(message)]
        } catch (error) {
          if (!(error instanceof UnreadableRecord)) throw error
          report(error)
          return []
        }
      }),
  }
}

/**
 * Sends a call up to three times while the gateway can't be reached. Each attempt is a call of its own, with its own
 * deadline and token; they share a request id, by which the gateway knows a change whose answer was lost.
 */
function withRetry(transport: Transport, getToken: GatewaySettings['getToken']): Transport {
  return {
    unary(method, signal, _timeout, header, input, context) {
      const metadata = new Headers(header)
      metadata.set('version', String(buildNumber()))
      metadata.set('request-id', crypto.randomUUID())
      return retry(async () => {
        const token = await getToken()
        if (token) metadata.set('authorization', `Bearer ${token}`)
        else metadata.delete('authorization')
        return transport.unary(method, signal, deadline, metadata, input, context)
      }, isUnavailable)
    },
    stream() {
      throw new ConnectError('The gateway has no streams.', Code.Unimplemented)
    },
  }
}

export const isUnavailable = (error: unknown) =>
  error instanceof ConnectError && error.code === Code.Unavailable

/** A web view can't speak plain gRPC; this is its binary form for browsers. */
export function createWebTransport(baseUrl: string): Transport {
  return createGrpcWebTransport({
    baseUrl,
    // A connection that fails is a gateway that can't be reached, whatever words the browser has for it.
    fetch: (input, init) =>
      fetch(input, init).catch((error: unknown) => {
        if (init?.signal?.aborted) throw error
        throw new ConnectError(
          'Halvex can’t be reached. Check your connection and try again.',
          Code.Unavailable,
        )
      }),
  })
}

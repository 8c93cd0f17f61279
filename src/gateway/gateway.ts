import {
  create,
  type DescMessage,
  type DescMethodUnary,
  type DescService,
  type MessageInitShape,
  toBinary,
} from '@bufbuild/protobuf'
import { MethodOptions_IdempotencyLevel } from '@bufbuild/protobuf/wkt'
import {
  type CallOptions,
  type Client,
  Code,
  ConnectError,
  createClient,
  type Transport,
} from '@connectrpc/connect'
import { createGrpcWebTransport } from '@connectrpc/connect-web'
import { lazy } from '../lib/lazy'
import { unreachable } from '../lib/unreachable'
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
  /** Whether a change is on its way that would be lost with the page. */
  isSaving(): boolean
}

interface GatewaySettings {
  readonly transport: Transport
  /** The ID token of whoever is signed in now. It is asked for at every attempt, so that it is never stale. */
  readonly getToken: () => Promise<string | undefined>
  readonly report: (error: unknown) => void
  /** Told when it answers again after it couldn't be reached. */
  readonly onReachable?: () => void
}

export function createGateway(settings: GatewaySettings): Gateway {
  const { report } = settings
  const saving = new Set<unknown>()
  const reliable = withRetry(settings, saving)
  const clients = new Map<DescService, Client<DescService>>()
  return {
    client<Service extends DescService>(service: Service) {
      const client = clients.get(service) ?? lazy(() => createClient(service, reliable))
      clients.set(service, client)
      return client as Client<Service>
    },
    isSaving: () => saving.size > 0,
    records: (messages, read) =>
      messages.flatMap((message) => {
        try {
          const record = read(message)
          // The store needn't look through thousands of them for what could have changed.
          Object.freeze(record)
          return [record]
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
function withRetry({ transport, getToken, onReachable }: GatewaySettings, saving: Set<unknown>): Transport {
  const unanswered = new Unanswered()
  let isAway = false
  return {
    async unary(method, signal, _timeout, header, input, context) {
      const metadata = new Headers(header)
      const isChange = method.idempotency !== MethodOptions_IdempotencyLevel.NO_SIDE_EFFECTS
      // A change with an id of its own is sent again when the app is next opened.
      const isFragile = isChange && !metadata.has('request-id') && !('idempotencyKey' in input)
      const requestId = metadata.get('request-id') ?? unanswered.idOf(method, input) ?? crypto.randomUUID()
      metadata.set('version', String(buildNumber()))
      metadata.set('request-id', requestId)
      if (isFragile) saving.add(metadata)
      try {
        const answer = await retry(async () => {
          const token = await getToken()
          if (token) metadata.set('authorization', `Bearer ${token}`)
          else metadata.delete('authorization')
          return transport.unary(method, signal, deadline, metadata, input, context)
        }, isUnavailable)
        if (isChange) unanswered.forgetAll(method)
        const isBack = isAway
        isAway = false
        if (isBack) onReachable?.()
        return answer
      } catch (error) {
        isAway ||= isLost(error)
        if (isChange && isLost(error)) unanswered.remember(method, input, requestId)
        else unanswered.forget(method, input)
        throw inPlainWords(error)
      } finally {
        saving.delete(metadata)
      }
    },
    stream() {
      throw new ConnectError('The gateway has no streams.', Code.Unimplemented)
    },
  }
}

/**
 * The last change of each service that may have arrived, though no answer came. Whoever asks for the same once more means
 * the same one: under its old id the gateway makes no second. After another change it is meant anew: who says yes, no and
 * yes again means yes.
 */
class Unanswered {
  readonly #last = new Map<string, { readonly content: string; readonly id: string }>()

  idOf<In extends DescMessage>(method: DescMethodUnary<In>, input: MessageInitShape<In>) {
    const last = this.#last.get(method.parent.typeName)
    return last?.content === contentOf(method, input) ? last.id : undefined
  }
  remember<In extends DescMessage>(method: DescMethodUnary<In>, input: MessageInitShape<In>, id: string) {
    this.#last.set(method.parent.typeName, { content: contentOf(method, input), id })
  }
  forget<In extends DescMessage>(method: DescMethodUnary<In>, input: MessageInitShape<In>) {
    if (this.idOf(method, input)) this.forgetAll(method)
  }
  forgetAll({ parent }: DescMethodUnary) {
    this.#last.delete(parent.typeName)
  }
}

const contentOf = <In extends DescMessage>(method: DescMethodUnary<In>, input: MessageInitShape<In>) =>
  `${method.name} ${toBinary(method.input, create(method.input, input))}`

/** Gives a call an id of the caller's own, the same for every try of what it stores. */
export const sentAs = (id: string | undefined): CallOptions => (id ? { headers: { 'request-id': id } } : {})

/** Says in plain words that the gateway can't be reached or is too slow: a proxy on the way has words of its own. */
function inPlainWords(error: unknown) {
  if (isUnavailable(error)) return unreachable()
  return error instanceof ConnectError && error.code === Code.DeadlineExceeded
    ? new ConnectError('Halvex takes too long to answer. Check your connection and try again.', error.code)
    : error
}

const isLost = (error: unknown) =>
  error instanceof ConnectError && [Code.Unavailable, Code.DeadlineExceeded].includes(error.code)

const isUnavailable = (error: unknown) => error instanceof ConnectError && error.code === Code.Unavailable

/** Whether the gateway itself has answered so, or nobody needed to ask it. */
function isOwnWord({ metadata, code, rawMessage }: ConnectError) {
  const isCalledOff = code === Code.Canceled || code === Code.DeadlineExceeded
  return metadata.has('grpc-status') || isCalledOff || rawMessage.startsWith('serialize')
}

/**
 * A web view can't speak plain gRPC; this is its binary form for browsers. Any other answer comes from a proxy whose gateway
 * is away, from the page of a hotel's network, or was cut off: so the gateway couldn't be reached.
 */
export function createWebTransport(baseUrl: string): Transport {
  const transport = createGrpcWebTransport({ baseUrl })
  return {
    ...transport,
    async unary(...call) {
      try {
        return await transport.unary(...call)
      } catch (error) {
        throw isOwnWord(ConnectError.from(error)) ? error : unreachable()
      }
    },
  }
}

import type {
  DescMethodUnary,
  DescService,
  Message,
  MessageInitShape,
  MessageShape,
} from '@bufbuild/protobuf'
import { create } from '@bufbuild/protobuf'
import { MethodOptions_IdempotencyLevel } from '@bufbuild/protobuf/wkt'
import {
  Code,
  ConnectError,
  type ConnectRouter,
  type HandlerContext,
  type ServiceImpl,
} from '@connectrpc/connect'
import type { Backend } from './backend'
import type { Identity } from './identity/tokens'
import { dropDoubles, tidyNames, validate } from './validation'

/** Who makes a call: known from the bearer token alone, never from a field of the request. */
export interface Caller extends Identity {
  /** The caller's user id; refuses identities that have no user yet. */
  readonly uid: number
}

/**
 * What a service answers, a plain function for each of its methods: it either returns its answer or throws a
 * `ConnectError`, and then nothing it wrote remains.
 */
export type Rules<Service extends DescService> = {
  readonly [Name in keyof Service['method']]: Service['method'][Name] extends DescMethodUnary<
    infer In,
    infer Out
  >
    ? (request: MessageShape<In>, caller: Caller) => MessageInitShape<Out>
    : never
}

export interface GatewayService {
  connect(router: ConnectRouter, backend: Backend): void
}

/** A service of the gateway: its definition, and its rules over the back end's records. */
export function service<Service extends DescService>(
  definition: Service,
  createRules: (backend: Backend) => Rules<Service>,
): GatewayService {
  return {
    connect(router, backend) {
      const rules = createRules(backend) as Record<string, Rule>
      const methods = Object.entries(rules).map(([name, rule]) => [
        name,
        answer(backend, definition.method[name] as DescMethodUnary, rule),
      ])
      router.service(definition, Object.fromEntries(methods) as ServiceImpl<Service>)
    },
  }
}

type Rule = (request: unknown, caller: Caller) => MessageInitShape<DescMethodUnary['output']>

function answer(backend: Backend, method: DescMethodUnary, rule: Rule) {
  return async (request: Message & { idempotencyKey?: string }, context: HandlerContext) => {
    const caller = callerOf(backend, context.requestHeader)
    validate(method.input, request)
    const onlyReads = method.idempotency === MethodOptions_IdempotencyLevel.NO_SIDE_EFFECTS
    if (onlyReads) dropDoubles(method.input, request)
    else tidyNames(method.input, request)
    const run = () => create(method.output, rule(request, caller))
    // A phone that lost an answer asks again with the same id.
    const id = request.idempotencyKey || context.requestHeader.get('request-id') || undefined
    try {
      const response = backend.data.transaction(() =>
        onlyReads ? run() : backend.once({ method, firebaseUid: caller.firebaseUid, id }, run),
      )
      await backend.data.saved()
      return response
    } catch (error) {
      // The caller hears only of an "internal error": a full disk, or a fault of ours.
      if (!(error instanceof ConnectError)) console.error(error)
      throw error
    }
  }
}

function callerOf({ tokens, tables }: Backend, header: Headers): Caller {
  const identity = tokens.verify(header.get('authorization')?.replace(/^Bearer /, '') ?? '')
  if (!identity) throw new ConnectError('Please sign in again.', Code.Unauthenticated)
  return {
    ...identity,
    get uid() {
      const [user] = tables.users.by('firebaseUid', identity.firebaseUid)
      if (!user?.uid)
        throw new ConnectError('Please finish creating your account first.', Code.FailedPrecondition)
      return user.uid
    },
  }
}

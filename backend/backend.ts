import type { ConnectRouter } from '@connectrpc/connect'
import type { Data } from './data/data'
import { createEvents, type Events } from './events'
import { createTokens, type Tokens } from './identity/tokens'
import { services } from './services'
import { createTables, type Tables } from './tables'

/** The local gateway: what its services share, and the way to reach them. */
export interface Backend {
  readonly data: Data
  readonly tables: Tables
  readonly tokens: Tokens
  readonly events: Events
  /** Connects every service to a router of any protocol: gRPC, gRPC-Web, or a call within the process. */
  routes(router: ConnectRouter): void
}

export function createBackend(data: Data): Backend {
  const backend: Backend = {
    data,
    tables: createTables(data),
    tokens: createTokens(data),
    events: createEvents(),
    routes(router) {
      for (const service of services) service.connect(router, backend)
    },
  }
  return backend
}

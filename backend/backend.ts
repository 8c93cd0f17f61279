import type { Data } from './data/data'
import { createEvents, type Events } from './events'
import { createTokens, type Tokens } from './identity/tokens'
import { createTables, type Tables } from './tables'

/** What the services of the local gateway share. */
export interface Backend {
  readonly data: Data
  readonly tables: Tables
  readonly tokens: Tokens
  readonly events: Events
}

export const createBackend = (data: Data): Backend => ({
  data,
  tables: createTables(data),
  tokens: createTokens(data),
  events: createEvents(),
})

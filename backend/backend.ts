import { type Once, rememberAnswers } from './answers'
import type { Data } from './data/data'
import { createEvents, type Events } from './events'
import { createTokens, type Tokens } from './identity/tokens'
import { keepPoints } from './services/campaignPoints'
import { createTables, type Tables } from './tables'

/** What the services of the local gateway share. */
export interface Backend {
  readonly data: Data
  readonly tables: Tables
  readonly tokens: Tokens
  readonly events: Events
  readonly once: Once
}

export function createBackend(data: Data): Backend {
  const tables = createTables(data)
  data.transaction(() => keepPoints(data, tables))
  return {
    data,
    tables,
    tokens: createTokens(data),
    events: createEvents(),
    once: rememberAnswers(data, tables),
  }
}

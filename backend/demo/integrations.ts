import { Integration_Type } from '../../protocol/gen/halvex/app/v3/integration_type_pb'
import type { Backend } from '../backend'
import { createConnections } from '../integrations/connections'
import type { Demo } from './team'

/** The athlete's watch is connected: one of their workouts came from it. */
export async function addIntegrations({ member }: Demo, backend: Backend): Promise<void> {
  createConnections(backend).add({ uid: member('athlete').uid, type: Integration_Type.GARMIN })
}

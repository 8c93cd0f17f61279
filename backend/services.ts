import type { GatewayService } from './service'
import { squads } from './services/squads'

/** The services of the gateway that are built; the others answer "unimplemented". */
export const services: readonly GatewayService[] = [squads]

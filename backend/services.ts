import type { GatewayService } from './service'
import { groups } from './services/groups'
import { links } from './services/links'
import { memberships } from './services/memberships'
import { squads } from './services/squads'

/** The services of the gateway that are built; the others answer "unimplemented". */
export const services: readonly GatewayService[] = [groups, links, memberships, squads]

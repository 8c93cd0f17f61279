import type { GatewayService } from './service'
import { groups } from './services/groups'
import { legal } from './services/legal'
import { links } from './services/links'
import { memberships } from './services/memberships'
import { squads } from './services/squads'
import { users } from './services/users'

/** The services of the gateway that are built; the others answer "unimplemented". */
export const services: readonly GatewayService[] = [groups, legal, links, memberships, squads, users]

import { createSquadsApi } from '../features/squads/squadsApi'
import type { Gateway } from '../gateway/gateway'
import type { Platform } from '../platform'
import type { IdentityService } from '../platform/identity/identity'

export type Services = ReturnType<typeof createServices>

/** What operations call: the features' ways to the gateway, and the phone's services. */
export const createServices = (
  gateway: Gateway,
  platform: Platform & { readonly identity: IdentityService },
) => ({
  ...platform,
  squads: createSquadsApi(gateway),
})

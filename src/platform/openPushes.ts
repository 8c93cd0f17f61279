import type { IdentityService } from './identity/identity'
import type { LocalStore } from './localStore'
import type { Pushes } from './pushes'
import type { Settings } from './settings'

interface Given {
  readonly settings: Settings
  readonly identity: Pick<IdentityService, 'listen' | 'getToken'>
  readonly localStore: LocalStore
}

/** Firebase's pushes, or those of the local back end in their place. Nothing is kept here, so ask for it anywhere. */
export async function openPushes(given: Given): Promise<Pushes> {
  if (given.settings.local) return (await import('./pushesLocal')).localPushes(given)
  return (await import('./pushesFirebase')).firebasePushes(given.settings)
}

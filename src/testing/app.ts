import { vi } from 'vitest'
import type { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { createServices } from '../app/services'
import { type AppStore, createStore } from '../app/store'
import { SelectGroup } from '../features/groups/groupsOperations'
import { createGateway } from '../gateway/gateway'
import type { Failure } from '../lib/failure'
import type { IdentityService } from '../platform/identity/identity'
import { createTestPlatform, type TestPlatform } from '../platform/testing'
import { createTestBackend, type TestBackend } from './backend'

export interface TestApp {
  readonly store: AppStore
  readonly backend: TestBackend
  readonly platform: TestPlatform
  /** What was shown to the user. */
  readonly failures: readonly Failure[]
}

/** The app's store over a back end of its own, with somebody signed in who has a role in team 1, the selected one. */
export async function createTestApp(role: keyof typeof MembershipRole = 'COACH'): Promise<TestApp> {
  const backend = await createTestBackend()
  const { token } = backend.add('Ann', role)
  const failures: Failure[] = []
  const report = (error: unknown) => {
    throw error
  }
  const gateway = createGateway({ transport: backend.transport, getToken: async () => token, report })
  const platform = createTestPlatform()
  const identity = { signOut: async () => {} } as IdentityService
  const store = createStore({
    services: createServices(gateway, { ...platform, identity }),
    showFailure: (failure) => failures.push(failure),
    report,
    log: () => {},
    checked: true,
  })
  store.dispatch(SelectGroup({ groupId: 1 }))
  await settled(store)
  return { store, backend, platform, failures }
}

/** Waits until nothing is under way any more, also what the app went on to load by itself. */
export const settled = (store: AppStore) =>
  vi.waitUntil(() => Object.keys(store.getState().pendingActions).length === 0, { interval: 1 })

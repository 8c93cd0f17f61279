import { vi } from 'vitest'
import type { MembershipRole } from '../../protocol/gen/halvex/app/v3/memberships_pb'
import { type AppParts, createStore } from '../app/store'
import { InitializeApp } from '../features/auth/authOperations'
import { createGateway } from '../gateway/gateway'
import type { Failure } from '../lib/failure'
import { unreachable } from '../lib/unreachable'
import { createTestStorage, type TestStorage } from '../platform/storage/testing'
import { createTestPlatform, type TestPlatform } from '../platform/testing'
import { loadPostponed } from '../store/postponed'
import type { AppStore } from '../store/types'
import { createTestBackend, type TestBackend } from './backend'
import { createTestIdentity, type TestIdentity } from './identity'
import { waitUntil } from './waiting'

export interface TestApp extends AppParts {
  readonly backend: TestBackend
  readonly platform: TestPlatform
  readonly identity: TestIdentity
  readonly storage: TestStorage
  /** The failures that the user was shown. */
  readonly failures: readonly Failure[]
}

/**
 * The app's store over a back end of its own, with somebody signed in who has a role in team 1, the selected one. Given
 * an earlier app, it is that one, opened again on the same device.
 */
export async function createTestApp(role?: keyof typeof MembershipRole, earlier?: TestApp): Promise<TestApp> {
  const app = await openTestApp(role, earlier)
  await app.store.dispatch(InitializeApp()).unwrap()
  await settled(app.store)
  return app
}

/** The same before it knows who is there. */
export async function openTestApp(
  role: keyof typeof MembershipRole = 'COACH',
  earlier?: TestApp,
): Promise<TestApp> {
  const backend = earlier?.backend ?? (await createTestBackend())
  const identity = earlier?.identity ?? createTestIdentity(backend.tokens)
  if (!earlier) identity.become(backend.add('Ann', role).firebaseUid)
  const failures: Failure[] = []
  const report = (error: unknown) => {
    throw error
  }
  const gateway = createGateway({
    transport: backend.transport,
    getToken: () => identity.getToken(),
    report,
    onReachable: () => app.store.dispatch(loadPostponed()),
  })
  const platform = createTestPlatform(earlier?.platform.webStorage, earlier?.platform.unsentStore)
  const storage = createTestStorage()
  const app = createStore({
    gateway,
    phone: { ...platform, identity, storage },
    showFailure: (failure) => failures.push(failure),
    report,
    log: () => {},
    checked: true,
  }) as AppParts
  return { ...app, backend, platform, identity, storage, failures }
}

/** Waits until nothing is under way any more, also what the app went on to load by itself. */
export const settled = (store: AppStore) =>
  waitUntil(() => Object.keys(store.getState().pendingActions).length === 0)

/** Holds the calls of a method back from the gateway. Returns what lets them go on. */
export function holdCalls({ transport }: TestBackend, method: string): () => void {
  const { unary } = transport
  let open = () => {}
  const gate = new Promise<void>((resolve) => {
    open = resolve
  })
  vi.spyOn(transport, 'unary').mockImplementation(async (...call) => {
    if (call[0].name === method) await gate
    return unary(...call)
  })
  return open
}

/** Loses the gateway's answers until the returned function is called, and unless `isReached` the calls, too. */
export function loseAnswers({ transport }: TestBackend, isReached = true): () => void {
  const { unary } = transport
  const calls = vi.spyOn(transport, 'unary').mockImplementation(async (...call) => {
    if (isReached) await unary(...call)
    throw unreachable()
  })
  return () => calls.mockRestore()
}

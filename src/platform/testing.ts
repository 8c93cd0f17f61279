import { createAnalytics } from './analytics'
import { createBrowser } from './browser'
import { createConnectivity } from './connectivity'
import { createFlags } from './flags'
import { createInbox } from './inbox'
import type { Platform } from './index'
import { createLocalStore, type WebStorage } from './localStore'
import { createRemoteValues, localValues } from './remoteValues'
import { readSettings } from './settings'
import type { SharedItem } from './sharedContent'
import { memoryUnsentStore, type UnsentStore } from './unsentStore'

/** A phone in the hand of a test: it does what it is told, and remembers what the app did with it. */
export interface TestPlatform extends Platform {
  /** The web storage below `localStore`. */
  readonly webStorage: WebStorage
  goOffline(): void
  goOnline(): void
  openLink(address: string): void
  /** Shares something into the app from another one. */
  receive(item: SharedItem): void
  /** Changes values by their names at the service, as a later fetch would. */
  changeRemoteValues(texts: Readonly<Record<string, string>>): Promise<void>
  lastSupportedVersion: string
  readonly copied: string[]
  readonly shared: string[]
  readonly opened: string[]
  /** The names of the files that were kept. */
  readonly saved: string[]
  readonly events: { readonly name: string; readonly parameters: Readonly<Record<string, string>> }[]
  /** Whom events are counted for, with what is known of them. */
  readonly countedUser: { id: string | null; properties: Readonly<Record<string, string | null>> }
  readonly reports: unknown[]
  impacts: number
}

/** Storage that starts empty and ends with the test. Hand it to a second platform to start the app again. */
export function memoryStorage(): WebStorage {
  const entries = new Map<string, string>()
  return {
    getItem: (path) => entries.get(path) ?? null,
    setItem: (path, text) => void entries.set(path, text),
    removeItem: (path) => void entries.delete(path),
  }
}

export function createTestPlatform(
  storage: WebStorage = memoryStorage(),
  unsentStore: UnsentStore = memoryUnsentStore(),
): TestPlatform {
  const settings = readSettings({}, 'http://localhost')
  const localStore = createLocalStore(() => storage)
  const page = Object.assign(new EventTarget(), { navigator: { onLine: true }, document: new EventTarget() })
  const connect = (onLine: boolean) => {
    page.navigator.onLine = onLine
    page.dispatchEvent(new Event(onLine ? 'online' : 'offline'))
  }
  const links = createInbox<string>()
  const sharedContent = createInbox<SharedItem>()
  const reports: unknown[] = []
  const report = (error: unknown) => void reports.push(error)

  let texts = localValues(settings)
  localStore.open('remoteValues', (value): value is typeof texts => value !== null).set(0, texts)
  const remoteValues = createRemoteValues({ localStore, report, fetchTexts: async () => texts })

  const platform: TestPlatform = {
    settings,
    connectivity: createConnectivity(page),
    links,
    sharedContent,
    shareSheet: {
      async share(text) {
        platform.shared.push(text)
        return 'shared'
      },
    },
    clipboard: { copy: async (text) => void platform.copied.push(text) },
    gallery: { save: async (_, fileName) => void platform.saved.push(fileName) },
    screenTurning: { hold: () => {} },
    haptics: { impact: () => void platform.impacts++ },
    browser: createBrowser((address) => {
      platform.opened.push(String(address))
      return {} as Window
    }),
    localStore,
    webStorage: storage,
    unsentStore,
    flags: createFlags(localStore),
    remoteValues,
    analytics: createAnalytics({
      environment: settings.environment,
      platform: 'test',
      report,
      service: async () => ({
        log: (name, parameters) => void platform.events.push({ name, parameters }),
        setUser: (id, properties) => void Object.assign(platform.countedUser, { id, properties }),
      }),
    }),
    crashReports: { report },
    getLastSupportedVersion: async () => platform.lastSupportedVersion,

    goOffline: () => connect(false),
    goOnline: () => connect(true),
    openLink: links.deliver,
    receive: sharedContent.deliver,
    changeRemoteValues(changes) {
      texts = { ...texts, ...changes }
      return remoteValues.load()
    },
    lastSupportedVersion: '3.0.0',
    copied: [],
    shared: [],
    opened: [],
    saved: [],
    events: [],
    countedUser: { id: null, properties: {} },
    reports,
    impacts: 0,
  }
  return platform
}

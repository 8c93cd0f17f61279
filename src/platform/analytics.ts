import { firebaseApp } from './firebase'
import type { Settings } from './settings'

type Texts = Readonly<Record<string, string>>

export interface Analytics {
  /** Counts an event. Nobody waits for it, and a failure is only reported. */
  log(event: string, parameters?: Texts): void
  /** Says whose events follow. Without a user, the last one and everything known of them is forgotten. */
  setUser(user?: { readonly id: string; readonly properties: Texts }): void
}

/** The service that does the counting; null forgets a value. */
interface AnalyticsService {
  log(event: string, parameters: Texts): void
  setUser(id: string | null, properties: Readonly<Record<string, string | null>>): void
}

interface AnalyticsParts {
  readonly environment: string
  readonly platform: string
  readonly service: () => Promise<AnalyticsService>
  readonly report: (error: unknown) => void
}

/** E-mail addresses and phone numbers are nothing to be counted. */
const contact = /\S@\S|^\s*\+?[\d\s().-]{7,}$/

export function createAnalytics({ environment, platform, service, report }: AnalyticsParts): Analytics {
  let known: readonly string[] = []
  let last = Promise.resolve()
  const inOrder = (send: (service: AnalyticsService) => void) => {
    last = last.then(async () => send(await service())).catch(report)
  }
  return {
    log(event, parameters = {}) {
      const common = { env: environment, platform }
      const harmless = Object.entries(parameters).filter(
        ([name, text]) => !(name in common || contact.test(text)),
      )
      inOrder((service) => service.log(event, { ...common, ...Object.fromEntries(harmless) }))
    },
    setUser(user) {
      const forgotten = Object.fromEntries(known.map((name) => [name, null]))
      const properties = user ? { environment, ...user.properties } : {}
      known = Object.keys(properties)
      inOrder((service) => service.setUser(user?.id ?? null, { ...forgotten, ...properties }))
    },
  }
}

export async function firebaseAnalytics(settings: Settings): Promise<AnalyticsService> {
  const app = firebaseApp(settings)
  const { initializeAnalytics, logEvent, setUserId, setUserProperties } = await import('firebase/analytics')
  // Addresses name people and invitations, so the service is told only where the app lives.
  const config = { send_page_view: false, page_location: location.origin }
  const analytics = initializeAnalytics(app, { config })
  return {
    log: (event, parameters) => logEvent(analytics, event, parameters),
    setUser(id, properties) {
      setUserId(analytics, id)
      setUserProperties(analytics, properties)
    },
  }
}

/** Shows a developer what would be counted. */
export const consoleAnalytics: AnalyticsService = {
  log: (event, parameters) => console.debug('event', event, parameters),
  setUser: (id, properties) => console.debug('events of', id, properties),
}

export const silentAnalytics: AnalyticsService = { log() {}, setUser() {} }

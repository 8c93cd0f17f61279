import { wait } from '../lib/wait'
import { firebaseApp } from './firebase'
import type { Unsubscribe } from './inbox'
import { isObject, isText, type LocalStore } from './localStore'
import type { Settings } from './settings'

const asText = (text: string) => text
const asFlag = (text: string) => ['true', '1'].includes(text.toLowerCase())
const asWholeNumber = (text: string) => {
  const number = Math.trunc(Number(text))
  return Number.isSafeInteger(number) ? number : 0
}
const asRecord = (text: string) => {
  const value: unknown = JSON.parse(text)
  if (!isObject(value)) throw new TypeError('The remote value is not an object')
  return value
}

/** Each value with its name at the service. One that the service doesn't know reads as '', false or 0. */
const values = {
  /** Fails to be read unless the service holds an object. */
  workoutSharingPermission: { name: 'workout_sharing_permission', read: asRecord },
  /** For how many days the section to invite members shows. */
  inviteMembersWidget: { name: 'invite_members_widget', read: asWholeNumber },
  showLineups: { name: 'show_lineups', read: asFlag },
  supportLink: { name: 'support_link', read: asText },
  newOnboarding: { name: 'new_onboarding', read: asFlag },
  showTorvidButton: { name: 'show_Torvid_button', read: asFlag },
}

type ConfigKey = keyof typeof values
type ValueOf<Key extends ConfigKey> = ReturnType<(typeof values)[Key]['read']>
type Texts = Readonly<Record<string, string>>

/** Switches and values that are set from outside, without a new version of the app. */
export interface RemoteValues {
  /** The value as last fetched, also by an earlier start of the app. */
  getValue<Key extends ConfigKey>(key: Key): ValueOf<Key>
  /** Fetches the values. Settles when they are in, after a few seconds at the latest, and never fails. */
  load(): Promise<void>
  /** Tells when fetched values have come in. */
  listen(listener: () => void): Unsubscribe
}

interface Source {
  readonly localStore: LocalStore
  readonly fetchTexts: () => Promise<Texts>
  readonly report: (error: unknown) => void
  readonly patience?: number
}

const isTexts = (value: unknown): value is Texts => isObject(value) && Object.values(value).every(isText)

export function createRemoteValues({
  localStore,
  fetchTexts,
  report,
  patience = 3000,
}: Source): RemoteValues {
  const stored = localStore.open('remoteValues', isTexts)
  const listeners = new Set<() => void>()
  let texts = stored.get(0) ?? {}

  const refresh = async () => {
    try {
      texts = await fetchTexts()
      stored.set(0, texts)
      for (const listener of listeners) listener()
    } catch (error) {
      report(error)
    }
  }
  return {
    getValue: <Key extends ConfigKey>(key: Key) =>
      values[key].read(texts[values[key].name] ?? '') as ValueOf<Key>,
    load: () => Promise.race([refresh(), wait(patience)]),
    listen(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
}

export async function fetchFirebaseValues(settings: Settings): Promise<Texts> {
  const app = firebaseApp(settings)
  const { fetchAndActivate, getAll, getRemoteConfig } = await import('firebase/remote-config')
  const config = getRemoteConfig(app)
  config.settings = { fetchTimeoutMillis: 60_000, minimumFetchIntervalMillis: 3_600_000 }
  await fetchAndActivate(config)
  return Object.fromEntries(Object.entries(getAll(config)).map(([name, value]) => [name, value.asString()]))
}

/** Without the service everything is switched on. */
export function localValues({ website }: Pick<Settings, 'website'>): Texts {
  return {
    workout_sharing_permission: '{}',
    invite_members_widget: '7',
    show_lineups: 'true',
    support_link: `${website}/support`,
    new_onboarding: 'true',
    show_Torvid_button: 'true',
  }
}

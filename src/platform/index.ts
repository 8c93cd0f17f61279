/*
 * Builds the one object through which the app reaches the device and outside services. Two
 * questions decide the parts: whether the app runs on a phone, and whether the settings point to a
 * local back end. The local store is made first, because flags and remote values share it and old
 * hints are migrated in it. The chosen crash reporter also supplies the `report` function that
 * remote values and analytics receive.
 */
import {
  type Analytics,
  consoleAnalytics,
  createAnalytics,
  firebaseAnalytics,
  silentAnalytics,
} from './analytics'
import { type Browser, createBrowser } from './browser'
import { type Connectivity, createConnectivity } from './connectivity'
import { type CrashReports, consoleReports, phoneReports } from './crashReports'
import { isPhone, platformName } from './device'
import { createFlags, type Flags, migrateTooltips } from './flags'
import { browserGallery, type Gallery, phoneGallery } from './gallery'
import { type Haptics, haptics } from './haptics'
import { browserLinks, type Links, phoneLinks } from './links'
import { createLocalStore, type LocalStore } from './localStore'
import { createRemoteValues, fetchFirebaseValues, localValues, type RemoteValues } from './remoteValues'
import { browserTurning, phoneTurning, type ScreenTurning } from './screenTurning'
import type { Settings } from './settings'
import { noSharedContent, phoneSharedContent, type SharedContent } from './sharedContent'
import {
  browserClipboard,
  browserShareSheet,
  type Clipboard,
  phoneClipboard,
  phoneShareSheet,
  type ShareSheet,
} from './sharing'
import { createUnsentStore, type UnsentStore } from './unsentStore'
import { fetchLastSupportedVersion } from './versionDocument'

/** The phone and the services outside, as the app sees them. */
export interface Platform {
  readonly settings: Settings
  readonly connectivity: Connectivity
  readonly links: Links
  readonly sharedContent: SharedContent
  /**
   * In a browser it is built on the same clipboard object that `clipboard` holds.
   */
  readonly shareSheet: ShareSheet
  readonly clipboard: Clipboard
  readonly gallery: Gallery
  readonly screenTurning: ScreenTurning
  /**
   * This and `browser` are made the same way on a phone and in a browser.
   */
  readonly haptics: Haptics
  readonly browser: Browser
  readonly localStore: LocalStore
  /**
   * Doesn't receive the shared `localStore`, unlike `flags` and `remoteValues`.
   */
  readonly unsentStore: UnsentStore
  readonly flags: Flags
  readonly remoteValues: RemoteValues
  readonly analytics: Analytics
  readonly crashReports: CrashReports
  /** The oldest version of the app that is still served; 3.0.0 when that can't be found out quickly. */
  getLastSupportedVersion(): Promise<string>
}

export function createPlatform(settings: Settings): Platform {
  // Asked once, so the parts chosen below agree with each other.
  const phone = isPhone()
  const localStore = createLocalStore()
  // Both conditions must hold: a phone that works with a local back end still gets
  // `consoleReports`.
  const crashReports = phone && !settings.local ? phoneReports : consoleReports
  // Passed on without its object, so an implementation of `report` must not rely on `this`.
  const { report } = crashReports
  // Runs before `createFlags`, so the flags never meet hints that haven't been taken over. It can
  // run at every start, since a finished migration isn't repeated.
  migrateTooltips(localStore)
  return {
    settings,
    connectivity: createConnectivity(),
    links: phone ? phoneLinks(settings) : browserLinks(location.href),
    sharedContent: phone ? phoneSharedContent() : noSharedContent(),
    shareSheet: phone ? phoneShareSheet : browserShareSheet(browserClipboard),
    clipboard: phone ? phoneClipboard : browserClipboard,
    gallery: phone ? phoneGallery : browserGallery,
    screenTurning: phone ? phoneTurning : browserTurning,
    haptics,
    browser: createBrowser(),
    localStore,
    unsentStore: createUnsentStore(),
    flags: createFlags(localStore),
    remoteValues: createRemoteValues({
      localStore,
      report,
      // Being `async`, it gives a promise in both cases, and an error thrown while choosing
      // becomes a rejection.
      fetchTexts: async () => (settings.local ? localValues(settings) : fetchFirebaseValues(settings)),
    }),
    analytics: createAnalytics({
      environment: settings.environment,
      platform: platformName(),
      report,
      // The choice is made when analytics calls this, not while the platform is built.
      service: async () => {
        if (!settings.local) return firebaseAnalytics(settings)
        // Reached with a local back end only: development gets the console, anything else stays
        // silent.
        return settings.development ? consoleAnalytics : silentAnalytics
      },
    }),
    crashReports,
    // Nothing is fetched until somebody asks for the version.
    getLastSupportedVersion: () => fetchLastSupportedVersion(settings.versionDocument),
  }
}

import type { ReactNode } from 'react'
import { InitializeApp } from '../features/auth/authOperations'
import { HomeRoute } from '../features/home/homeRoutes'
import { createGateway, createWebTransport } from '../gateway/gateway'
import { Navigation } from '../navigation'
import { createPlatform } from '../platform'
import { followBackButton } from '../platform/backButton'
import { reportUncaught } from '../platform/crashReports'
import { createFirebaseIdentity } from '../platform/identity/firebaseIdentity'
import { askForGoogleCredential } from '../platform/identity/google'
import { readSettings } from '../platform/settings'
import { createFirebaseStorage } from '../platform/storage/firebaseStorage'
import { OnConnectivityEvent } from '../store/connectivity'
import { loadPostponed } from '../store/postponed'
import { App } from './App'
import { countEvents } from './analytics'
import { followSession } from './followSession'
import { createLastScreen } from './lastScreen'
import { openLinks } from './links/openLinks'
import { followBuilds, reload, returnToTab } from './renewal'
import { showFailure, tellOfMissingCode } from './showFailure'
import { createStore } from './store'
import { needsUpdate, RequireUpdate } from './versions'

/** Puts the app together. Nothing here waits for a network: pages show what is known, and follow what comes in. */
export async function start(): Promise<ReactNode> {
  const settings = readSettings()
  const platform = createPlatform(settings)
  const { crashReports, connectivity, remoteValues } = platform
  reportUncaught(crashReports)
  tellOfMissingCode()

  const identity = createFirebaseIdentity(settings, askForGoogleCredential(settings))
  const gateway = createGateway({
    transport: createWebTransport(settings.gateway),
    getToken: () => identity.getToken(),
    report: crashReports.report,
    onReachable: () => app.store.dispatch(loadPostponed()),
  })
  const storage = createFirebaseStorage(settings, identity)
  let onSeen = () => {}
  const firstPaint = new Promise<void>((resolve) => {
    onSeen = resolve
  })
  const app = createStore({
    firstPaint,
    gateway,
    phone: { ...platform, identity, storage },
    showFailure,
    report: crashReports.report,
    log: settings.development ? (entry) => console.debug(entry) : undefined,
  })
  const { store, services, pages } = app
  countEvents(store, platform.analytics)
  // The name of a built file changes with all that it needs; while developing, every start is another build.
  const build = settings.development ? crypto.randomUUID() : import.meta.url
  const lastScreen = createLastScreen(app, build)
  const isKnown = await lastScreen.show().catch(crashReports.report)
  // Nothing is worth waiting for where the first page itself needs an answer.
  if (isKnown) returnToTab(store)
  else onSeen()
  lastScreen.follow()
  void store.dispatch(InitializeApp()).then(() => returnToTab(store))
  // The browser asks before a page goes with something that is saved nowhere yet.
  window.addEventListener('beforeunload', (event) => {
    if (gateway.isSaving() || !platform.unsentStore.isComplete()) event.preventDefault()
  })
  connectivity.listen((isConnected) => store.dispatch(OnConnectivityEvent(isConnected)))
  void remoteValues.load()
  void needsUpdate(platform).then((isDue) => isDue && store.dispatch(RequireUpdate()))

  const navigation = new Navigation({
    home: HomeRoute,
    pages,
    context: { store },
    onError: crashReports.report,
    reload: () => void reload(renewing),
  })
  const renewing = { store, navigation }
  followBuilds(import.meta.url, renewing)
  followSession(store, navigation)
  followBackButton(navigation.back)
  openLinks({ platform, store, navigation })
  // After that, the home page is the first thing that is drawn.
  if (isKnown) await navigation.start()
  return <App store={store} services={services} navigation={navigation} onSeen={onSeen} />
}

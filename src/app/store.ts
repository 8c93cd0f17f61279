import { configureStore } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'
import { hasLeft } from '../features/auth/authSelectors'
import type { Gateway } from '../gateway/gateway'
import { KnownPages } from '../navigation'
import { createFailures, type ShowFailure } from '../store/failures'
import type { Feature } from '../store/feature'
import { noteLateAnswers } from '../store/lateAnswers'
import { createListeners } from '../store/listeners'
import { logActions, type WriteLog } from '../store/log'
import { createRunning, dropLateAnswers } from '../store/running'
import type { GuestServices, PhoneServices } from '../store/state'
import type { AppStore, Guest, Member, StoreExtra } from '../store/types'
import { guestFeatures } from './guestFeatures'
import { createReducer } from './reducer'

declare module '../navigation/route' {
  interface GuardContext {
    readonly store: AppStore<Guest>
  }
}

interface StoreSettings {
  readonly gateway: Gateway
  readonly phone: PhoneServices
  readonly showFailure: ShowFailure
  readonly report: (error: unknown) => void
  /** Told of every action. */
  readonly log?: WriteLog | undefined
  /**
   * Complains about anything but plain values in the state, and about changes that can’t come twice. Its cost grows with
   * the state, so only tests do it.
   */
  readonly checked?: boolean
  /** Settles once the first page is seen. Until then operations wait. */
  readonly firstPaint?: Promise<void>
}

/** What the features make up together. It grows when somebody signs in. */
export interface AppParts<Who extends Guest = Member> {
  readonly store: AppStore<Who>
  readonly services: Who['services']
  readonly pages: KnownPages
}

export function createStore(settings: StoreSettings): AppParts<Guest> {
  const { gateway, phone, showFailure, report, log, checked = false, firstPaint } = settings
  // Each feature adds its own services below, before anybody can ask for them.
  const services = { ...phone, loadMemberFeatures: once(loadMemberFeatures) } as GuestServices
  const extra: StoreExtra<Guest> = {
    services,
    running: createRunning(),
    failures: createFailures(showFailure),
    postponed: new Map(),
    asked: new Map(),
    firstPaint,
  }
  void firstPaint?.then(() => {
    extra.firstPaint = undefined
  })
  const listeners = createListeners(extra, report)
  const pages = new KnownPages()
  const store = configureStore({
    reducer: createReducer(guestFeatures, checked),
    devTools: false,
    middleware: (usual) =>
      usual({
        thunk: { extraArgument: extra },
        // How long a check takes is no matter.
        immutableCheck: checked && { warnAfter: Infinity },
        // Operations may be given callbacks and files; what they leave in the state is plain.
        serializableCheck: checked && {
          warnAfter: Infinity,
          ignoredActionPaths: ['meta.arg', 'meta.baseQueryMeta'],
        },
      })
        .prepend(listeners.middleware)
        // Innermost: loads that a listener starts for a new team are not those of the team that was left.
        .concat(
          ...(log ? [logActions(log)] : []),
          dropLateAnswers(extra, {
            isSignOut: (action, now, before) => SignOut.fulfilled.match(action) || hasLeft(now, before),
            teamOf: ({ groups }) => groups.selectedGroup,
          }),
          noteLateAnswers,
        ),
  })

  function add(features: readonly Feature[]) {
    for (const feature of features) {
      for (const [name, create] of Object.entries(feature.services ?? {}))
        Object.assign(services, { [name]: create(gateway, phone.settings) })
      if (feature.listeners) listeners.add(feature.listeners)
      pages.add(feature.pages ?? [])
    }
  }

  async function loadMemberFeatures() {
    const { memberFeatures } = await import('./memberFeatures')
    store.replaceReducer(createReducer([...guestFeatures, ...memberFeatures], checked))
    const senders = Object.assign({}, ...memberFeatures.map((feature) => feature.senders))
    Object.assign(services, { senders })
    add(memberFeatures)
  }

  add(guestFeatures)
  return { store, services, pages }
}

/** Runs it at the first call, and again only after a failure. */
function once(run: () => Promise<void>): () => Promise<void> {
  let running: Promise<void> | undefined
  return () => {
    running ??= run().catch((error) => {
      running = undefined
      throw error
    })
    return running
  }
}

import { configureStore } from '@reduxjs/toolkit'
import { SignOut } from '../features/auth/authOperations'

import type { Gateway } from '../gateway/gateway'
import { createFailures, type ShowFailure } from '../store/failures'
import { createListeners } from '../store/listeners'
import { logActions, type WriteLog } from '../store/log'
import { createRunning, dropLateAnswers } from '../store/running'
import type { StoreExtra } from '../store/types'
import { listeners } from './listeners'
import { wantMemberCode } from './memberCode'
import { createReducer } from './reducer'
import type { Services } from './services'

interface StoreSettings {
  readonly gateway: Gateway
  readonly services: Services
  readonly showFailure: ShowFailure
  readonly report: (error: unknown) => void
  readonly log: WriteLog
  /** Complains about anything but plain values in the state. Its cost grows with the state, so only tests do it. */
  readonly checked?: boolean
}

export type AppStore = ReturnType<typeof createStore>

export function createStore({ gateway, services, showFailure, report, log, checked = false }: StoreSettings) {
  const extra: StoreExtra = { services, running: createRunning(), failures: createFailures(showFailure) }
  const featureListeners = createListeners(extra, listeners, report)
  const store = configureStore({
    reducer: createReducer(),
    devTools: false,
    middleware: (usual) =>
      usual({
        thunk: { extraArgument: extra },
        immutableCheck: checked,
        // Operations may be given callbacks and files; what they leave in the state is plain.
        serializableCheck: checked && { ignoredActionPaths: ['meta.arg', 'meta.baseQueryMeta'] },
      })
        .prepend(featureListeners.middleware)
        // Innermost: loads that a listener starts for a new team are not those of the team that was left.
        .concat(logActions(log), dropLateAnswers(extra.running, SignOut.fulfilled.match)),
  })

  services.loadTeamPart = once(async () => {
    wantMemberCode()
    const { createTeamServices, teamListeners, teamReducers } = await import('./teamPart')
    Object.assign(services, createTeamServices(gateway))
    store.replaceReducer(createReducer(teamReducers))
    featureListeners.add(teamListeners)
  })
  return store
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

import { openHealthKit } from '../../platform/healthData'
import type { Listeners } from '../../store/listeners'
import { SignOut } from '../auth/authOperations'
import { hasSignedIn } from '../auth/authSelectors'
import { SyncAppleHealthData } from './integrationsOperations'

export const integrationsListeners: Listeners = (listen) => {
  // The phone's health store is followed for as long as somebody is signed in.
  listen({
    predicate: hasSignedIn,
    async effect(_, { dispatch, extra, condition }) {
      const hasSignedOut = condition(SignOut.fulfilled.match)
      const { settings, crashReports } = extra.services
      const health = await openHealthKit(settings)
      // The runs follow one another, for each takes all that the last one hasn't finished.
      let syncing: Promise<unknown> = Promise.resolve()
      const stop = health?.listen({
        onWorkoutsReceived: () => {
          syncing = syncing.then(() => dispatch(SyncAppleHealthData()))
        },
        onError: crashReports.report,
      })
      await hasSignedOut
      stop?.()
    },
  })
}

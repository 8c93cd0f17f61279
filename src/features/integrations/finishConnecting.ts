import { showToast } from '../../design/toasts/toast'
import type { Navigation } from '../../navigation'
import type { Platform } from '../../platform'
import { quietly } from '../../store/operation'
import type { AppDispatch, AppStore, Guest } from '../../store/types'
import { until } from '../../store/until'
import { isSignedIn } from '../auth/authSelectors'
import { integrationTypes } from '../workouts/integrationType'
import {
  CreateIntegrationToken,
  CreateOAuth2IntegrationToken,
  pendingConnects,
} from './integrationsOperations'
import { IntegrationRoute } from './integrationsRoutes'

interface ConnectingApp {
  readonly platform: Pick<Platform, 'localStore'>
  readonly store: AppStore<Guest>
  readonly navigation: Pick<Navigation, 'returnTo'>
}

/**
 * Connects the service that led back to the app. Anybody can write such a link, with an account of their own in it: so
 * it counts only once, and only where its user has just asked for it.
 */
export async function finishConnecting(address: string, { platform, store, navigation }: ConnectingApp) {
  const link = readLink(address)
  if (!link) return
  const { type, token, finish } = link
  const pending = pendingConnects(platform.localStore)
  const connect = pending.get(type)
  if (connect?.token !== token) return
  pending.delete(type)

  await until(store, () => isSignedIn(store))
  if (!isSignedIn(store) || store.getState().auth.userId !== connect.uid) return
  const { name } = integrationTypes[type]
  try {
    await finish(store.dispatch)
    showToast(`Successfully authenticated with ${name}`)
  } catch {
    showToast(`Failed to get ${name} auth token`)
  }
  // A browser comes back in a new window, and a phone may have ended the app meanwhile.
  void navigation.returnTo(IntegrationRoute, { type })
}

function readLink(address: string) {
  const query = new URL(address).searchParams
  const [oauthToken, oauthVerifier] = [query.get('oauth_token'), query.get('oauth_verifier')]
  if (oauthToken && oauthVerifier) {
    const finish = (dispatch: AppDispatch) =>
      dispatch(quietly(CreateIntegrationToken({ oauthToken, oauthVerifier }))).unwrap()
    return { type: 'garmin', token: oauthToken, finish } as const
  }
  const authCode = query.get('code')
  if (!authCode) return undefined
  const finish = (dispatch: AppDispatch) =>
    dispatch(quietly(CreateOAuth2IntegrationToken({ authCode }))).unwrap()
  return { type: 'concept2', token: query.get('state'), finish } as const
}

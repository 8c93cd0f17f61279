import { type HealthKitApi, openHealthKit } from '../../platform/healthData'
import { isObject, isText, type LocalStore } from '../../platform/localStore'
import { toFailure } from '../../store/failures'
import { load, type OperationContext, operation } from '../../store/operation'
import { selectCurrentUser } from '../auth/authSelectors'
import { signedIn } from '../users/usersOperations'
import { type IntegrationType, integrationTypes } from '../workouts/integrationType'

interface OfIntegration {
  readonly type: IntegrationType
}

/** Services that connect on a page of their own, each with the parameter by which its way back is known. */
type LinkedType = Exclude<IntegrationType, 'appleHealth'>
const tokenNames: Readonly<Record<LinkedType, string>> = { garmin: 'oauth_token', concept2: 'state' }

interface PendingConnect {
  readonly uid: number
  readonly token: string
}

const isPendingConnect = (value: unknown): value is PendingConnect =>
  isObject(value) && typeof value.uid === 'number' && isText(value.token)

/** Connects that were started on this device, by service. The phone may end the app while its user is elsewhere. */
export const pendingConnects = (localStore: LocalStore) => localStore.open('pendingConnect', isPendingConnect)

export const ListUserActiveIntegrationTypes = load(
  'ListUserActiveIntegrationTypes',
  (_, { state, services }) => services.integrations.listUserActiveIntegrationTypes(signedIn(state).id),
)

/**
 * Connects a service. The phone's health data are connected when this has ended, and given as its result; the others
 * only once the user has allowed it on the page that this opens, and has come back.
 */
export const ConnectIntegration = operation(
  'ConnectIntegration',
  async ({ type }: OfIntegration, context): Promise<IntegrationType | undefined> => {
    if (type !== 'appleHealth') return openConsentPage(type, context)
    await connectHealthKit(context)
    return type
  },
)

async function openConsentPage(type: LinkedType, { state, services }: OperationContext): Promise<undefined> {
  const { integrations, settings, localStore, browser } = services
  const { id: uid } = signedIn(state)
  const page = new URL(await integrations.createAuthUrl(type), settings.gateway)
  // Services send back the state that they were given.
  if (type === 'concept2' && !page.searchParams.has('state'))
    page.searchParams.set('state', crypto.randomUUID())
  const token = page.searchParams.get(tokenNames[type])
  if (token) pendingConnects(localStore).set(type, { uid, token })
  if (!token || !browser.openLate(page.href))
    throw new Error(`Failed to connect ${integrationTypes[type].name}`)
}

async function connectHealthKit({ state, services }: OperationContext) {
  const health = await openHealthKit(services.settings)
  if (!(await health?.isHealthKitAvailable()))
    throw new Error('Apple Health is not available on this device. Please use an iPhone or Apple Watch.')
  if (!(await health?.requestAuthorization()))
    throw new Error('Please authorize Halvex to access your Apple Health data to sync workouts.')
  try {
    await services.integrations.createAppleIntegration(signedIn(state).id)
  } catch (error) {
    // The connection may have been made on another phone, or before the app was installed anew.
    if (toFailure(error).code !== 'alreadyExists') throw error
  }
  await health?.initializeForwardOnlySync()
  await health?.startNativeBackgroundSync()
}

/** Finishes a connect with what a service that speaks OAuth 1 sent back. */
export const CreateIntegrationToken = operation(
  'CreateIntegrationToken',
  ({ oauthToken, oauthVerifier }: { oauthToken: string; oauthVerifier: string }, { services }) =>
    services.integrations.createOAuth1Integration(oauthToken, oauthVerifier),
)

/** The same for OAuth 2. */
export const CreateOAuth2IntegrationToken = operation(
  'CreateOAuth2IntegrationToken',
  ({ authCode }: { authCode: string }, { services }) =>
    services.integrations.createOAuth2Integration(authCode),
)

export const DeleteIntegrationToken = operation(
  'DeleteIntegrationToken',
  ({ type }: OfIntegration, { state, services }) =>
    services.integrations.deleteIntegrationToken(type, signedIn(state).id),
)

/**
 * Hands the new workouts of the phone's health store to the gateway, while its user has connected it. What isn't handed
 * over comes again next time.
 */
export const SyncAppleHealthData = operation(
  'SyncAppleHealthData',
  async (_, context) => {
    const health = await openHealthKit(context.services.settings)
    if (!health || !(await isHealthConnected(context))) return
    try {
      await handOver(health, context)
    } catch (error) {
      health.forgetReported()
      throw error
    }
  },
  { failure: 'nobody' },
)

async function isHealthConnected({ state, dispatch }: OperationContext): Promise<boolean> {
  const known = state.integrations.activeIntegrations
  // The health store may have been connected only now, or on another phone.
  const types = known?.includes('appleHealth') ? known : dispatch(ListUserActiveIntegrationTypes()).unwrap()
  return (await types).includes('appleHealth')
}

async function handOver(health: HealthKitApi, { state, getState, services }: OperationContext) {
  const { workouts = [] } = await health.syncAllDataAndReturn()
  if (!Array.isArray(workouts)) throw new Error('The health store gave no list of workouts')
  const user = selectCurrentUser(state)
  const isStillThere = () => user !== undefined && getState().auth.userId === user.id
  for (const workout of workouts.filter(isObject)) {
    if (!isStillThere()) return
    await services.integrations.createAppleWorkout({ workouts: [workout] })
  }
  if (isStillThere()) await health.commitPendingAnchors()
}

import { timestampFromMs } from '@bufbuild/protobuf/wkt'
import { expect, test, vi } from 'vitest'
import { createConnections } from '../../../backend/integrations/connections'
import { importWorkout } from '../../../backend/integrations/imports'
import { notify } from '../../../backend/notify'
import { Integration_Type } from '../../../protocol/gen/halvex/app/v3/integration_type_pb'
import { Notification_Type } from '../../../protocol/gen/halvex/app/v3/notifications_pb'
import { Workout_Activity } from '../../../protocol/gen/halvex/app/v3/workout_records_pb'
import { now } from '../../lib/now'
import { day } from '../../lib/spans'
import { createHealthKitApi, openHealthKit } from '../../platform/healthData'
import type { HealthData, HealthSync } from '../../platform/healthSync'
import { createTestApp, settled } from '../../testing/app'
import { SignOut } from '../auth/authOperations'
import type { IntegrationType } from '../workouts/integrationType'
import { emptyWorkoutInfo } from '../workouts/workoutInfo'
import { ListWorkouts, UpdateWorkout } from '../workouts/workoutsOperations'
import { finishConnecting } from './finishConnecting'
import { findImportedWorkout } from './importedWorkouts'
import {
  ConnectIntegration,
  DeleteIntegrationToken,
  ListUserActiveIntegrationTypes,
  SyncAppleHealthData,
} from './integrationsOperations'

vi.mock('../../platform/healthData', { spy: true })

async function start() {
  const app = await createTestApp('ATHLETE')
  const { store, backend, platform } = app
  const { requests } = createConnections(backend)
  await store.dispatch(ListUserActiveIntegrationTypes())
  const returnTo = vi.fn(async () => true)
  return {
    ...app,
    returnTo,
    uid: store.getState().auth.userId ?? 0,
    active: () => store.getState().integrations.activeIntegrations,
    /** Begins to connect, and allows it on the service's page: gives the address that this leads back to. */
    async allow(type: IntegrationType) {
      await store.dispatch(ConnectIntegration({ type })).unwrap()
      const query = new URL(platform.opened.at(-1) ?? '').searchParams
      const request = requests.get(query.get('oauth_token') ?? query.get('state') ?? '')
      if (!request) throw new Error('Nothing was asked for')
      const code = `code-${type}`
      requests.put(request.token, { ...request, code })
      query.set(type === 'garmin' ? 'oauth_verifier' : 'code', code)
      return `https://halvex.test/integrationCallback?${query}`
    },
    open: (address: string) => finishConnecting(address, { ...app, navigation: { returnTo } }),
  }
}

test.each(['garmin', 'concept2'] as const)('%s is connected once its user has allowed it', async (type) => {
  const { store, active, allow, open, returnTo } = await start()
  const address = await allow(type)
  expect(active()).toEqual([])
  await open(address)
  expect([active(), returnTo.mock.calls.length]).toEqual([[type], 1])

  await store.dispatch(DeleteIntegrationToken({ type }))
  expect(active()).toEqual([])
  await open(address)
  expect(returnTo).toHaveBeenCalledTimes(1)
})

test('a link that this device didn’t ask for connects nothing', async () => {
  const { store, backend, identity, active, allow, open, returnTo } = await start()
  await open('https://halvex.test/integrationCallback?code=theirs')
  const address = await allow('concept2')
  await open(address.replace(/state=[^&]+/, 'state=theirs'))
  await open(address.replace(/&?state=[^&]+/, ''))
  await open('https://halvex.test/integrationCallback?oauth_token=theirs&oauth_verifier=theirs')
  expect(returnTo).not.toHaveBeenCalled()

  // Somebody else has signed in on the device meanwhile.
  await store.dispatch(SignOut())
  const opened = open(address)
  identity.become(backend.add('Bo').firebaseUid)
  await opened
  await settled(store)
  await store.dispatch(ListUserActiveIntegrationTypes())
  expect([active(), returnTo.mock.calls.length]).toEqual([[], 0])
})

test('new workouts of the health store go to the gateway one by one, and count as taken only when all are there', async () => {
  const { store, backend, active, uid } = await start()
  const workout = (uuid: string, distance: number) => ({
    workout: { uuid, distance, name: uuid, duration: 60, startDate: '2027-01-01T08:00:00Z' },
  })
  let workouts = [workout('one', 500), workout('broken', -1), workout('three', 700)]
  const commitPendingAnchors = vi.fn(async () => {})
  const pull = vi.fn(async () => ({ workouts }))
  const listeners = new Map<string, (data: HealthData) => void>()
  const sync: Partial<HealthSync> = {
    isHealthKitAvailable: async () => ({ value: true }),
    requestAuthorization: async () => ({ value: true }),
    initializeForwardOnlySync: async () => {},
    startHealthKitSync: async () => {},
    startBackgroundSync: async () => {},
    addListener: async (event, listener) => void listeners.set(event, listener),
    syncAllDataAndReturn: pull,
    commitPendingAnchors,
  }
  const health = createHealthKitApi(sync as HealthSync)
  vi.mocked(openHealthKit).mockResolvedValue(health)
  const hear = vi.fn()
  health.listen({ onWorkoutsReceived: hear, onError: () => {} })
  const report = () => listeners.get('onHealthDataUpdate')?.({ workouts })
  const names = () => backend.tables.workouts.all().map(({ name }) => name)

  // The user hasn't connected the phone's health data yet.
  await store.dispatch(SyncAppleHealthData())
  expect(pull).not.toHaveBeenCalled()

  // Connected already, from another phone.
  createConnections(backend).add({ uid, type: Integration_Type.APPLEHEALTH })
  await store.dispatch(ConnectIntegration({ type: 'appleHealth' })).unwrap()
  expect(active()).toEqual(['appleHealth'])
  report()
  report()
  expect(hear).toHaveBeenCalledTimes(1)
  await store.dispatch(SyncAppleHealthData())
  expect([names(), commitPendingAnchors.mock.calls.length]).toEqual([['one'], 0])
  report()
  expect(hear).toHaveBeenCalledTimes(2)

  workouts = workouts.filter(({ workout }) => workout.uuid !== 'broken')
  await store.dispatch(SyncAppleHealthData())
  expect([names(), commitPendingAnchors.mock.calls.length]).toEqual([['one', 'three'], 1])
})

test('an import that its athlete has changed doesn’t come again, and each has a day that has been', async () => {
  const { store, backend, uid } = await start()
  const { workouts } = backend.tables
  const bring = (fields: Partial<Parameters<typeof importWorkout>[1]>) =>
    importWorkout(backend, {
      uid,
      integrationId: 'row',
      integrationType: Integration_Type.GARMIN,
      activity: Workout_Activity.ROWING_MACHINE,
      timestamp: timestampFromMs(now() + 400 * day),
      ...fields,
    })
  bring({})
  await store.dispatch(ListWorkouts({ uid, refresh: true })).unwrap()
  const [before] = Object.values(store.getState().workouts.workouts)
  if (!before) throw new Error('Nothing was imported')
  expect(before.timestamp).toBeLessThanOrEqual(now())
  const info = { ...emptyWorkoutInfo, ...before, images: [], tags: { 1: [uid] }, integrationType: undefined }
  await store.dispatch(UpdateWorkout({ before, info })).unwrap()
  bring({})
  const [changed] = workouts.all()
  if (!changed) throw new Error('It is gone')
  expect([workouts.all().length, changed.integrationType]).toEqual([1, undefined])

  // Its day is that of the clocks where the athlete was last.
  workouts.put(before.id, { ...changed, timezone: 'America/Los_Angeles' })
  bring({ integrationType: Integration_Type.CONCEPT2, integrationId: 'another row' })
  expect(workouts.all()[1]?.timezone).toBe('America/Los_Angeles')
  // Services number what each athlete does by themselves.
  bring({ uid: backend.add('Bo').uid })
  expect(workouts.all()).toHaveLength(3)
})

test('the newest imported workout is found that the user hasn’t looked at', async () => {
  const { store, backend, uid } = await start()
  const { notifications, workouts } = backend.tables
  const add = (integrationId: string) =>
    importWorkout(backend, {
      uid,
      integrationId,
      integrationType: Integration_Type.GARMIN,
      activity: Workout_Activity.RUNNING,
      name: integrationId,
    })
  const find = async () => {
    const found = await findImportedWorkout(store)
    return found && workouts.get(found.workoutId)?.name
  }
  expect(await find()).toBeUndefined()
  for (const id of ['older', 'newer', 'newer', 'seen']) add(id)
  // A workout that a coach shared, and one that is gone.
  const shared = { ...workouts.all()[0], id: 90, integrationType: undefined, integrationId: undefined }
  workouts.put(90, shared as ReturnType<typeof workouts.all>[0])
  for (const workoutId of [90, 91])
    notify(backend, [uid], {
      type: Notification_Type.WORKOUT_SHARE,
      groupId: 1,
      data: { case: 'workoutShare', value: { workoutShareId: 1, workoutId } },
    })
  for (const notification of notifications.all())
    if (notification.body === 'seen') notifications.put(notification.id ?? 0, { ...notification, read: true })
  expect(await find()).toBe('newer')
})

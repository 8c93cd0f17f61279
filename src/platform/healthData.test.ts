/*
 * Checks how createHealthKitApi turns reports and failures of the phone's part into calls to its
 * listeners. `phone` builds the api over a fake part whose methods a test can replace, keeps the
 * listeners that the api registers, and lets the test fire them by hand.
 */
import { expect, test, vi } from 'vitest'
import { createHealthKitApi } from './healthData'
import type { HealthSync } from './healthSync'

type Listener = Parameters<HealthSync['addListener']>[1]

/** A phone's part that does nothing but what the test says. */
function phone(part: Partial<HealthSync> = {}) {
  const heard = new Map<string, Listener>()
  const nothing = async () => {}
  const health = createHealthKitApi({
    isHealthKitAvailable: async () => ({ value: true }),
    requestAuthorization: async () => ({ value: true }),
    initializeForwardOnlySync: nothing,
    startHealthKitSync: nothing,
    startBackgroundSync: nothing,
    syncAllDataAndReturn: async () => undefined,
    commitPendingAnchors: nothing,
    // Stores the listener before its promise is returned, so a test can fire events right after
    // `phone()` without waiting.
    addListener: async (event, listener) => heard.set(event, listener),
    ...part,
  })
  const onWorkoutsReceived = vi.fn()
  const errors: string[] = []
  health.listen({ onWorkoutsReceived, onError: ({ message }) => errors.push(message) })
  return {
    health,
    errors,
    /** How often it has told of workouts, after the phone's part has told of these. */
    tell(data: Parameters<Listener>[0]) {
      heard.get('onHealthDataUpdate')?.(data)
      return onWorkoutsReceived.mock.calls.length
    },
    fail: (data: Parameters<Listener>[0]) => heard.get('onHealthKitError')?.(data),
  }
}

test('each workout is told of once; those without an id, every time', () => {
  const { tell } = phone()
  const run = { workout: { uuid: 'run' } }
  const row = { workout: { uuid: 'row' } }
  // Two entries with one uuid make one call, and the same uuid later makes none. A list with `row`
  // calls once more, although `run` in it is known.
  expect(tell({ workouts: [run, run] })).toBe(1)
  expect(tell({ workouts: [run] })).toBe(1)
  expect(tell({ workouts: [run, row] })).toBe(2)
  expect([tell({ workouts: [{}] }), tell({ workouts: [{}] })]).toEqual([3, 4])
  for (const workouts of [undefined, [], ['run'], 'run']) expect(tell({ workouts })).toBe(4)
})

test('what goes wrong on the phone is told, and ends only what needs its result', async () => {
  const broken = async () => {
    throw new Error('locked')
  }
  const { health, errors, fail } = phone({
    requestAuthorization: broken,
    startHealthKitSync: broken,
    syncAllDataAndReturn: broken,
  })
  expect(await health.requestAuthorization()).toBe(false)
  // Resolves although its first step fails: that failure is reported, and the second step still
  // runs.
  await health.startNativeBackgroundSync()
  // Without data there is nothing to return, so this failure is both reported and thrown.
  await expect(health.syncAllDataAndReturn()).rejects.toThrow('locked')
  fail({})
  expect(errors).toEqual([
    'HealthKit [Authorization]: Error: locked',
    'HealthKit [Starting HealthKit sync]: Error: locked',
    'HealthKit [Sync all data and return]: Error: locked',
    'HealthKit [Unknown context]: Unknown HealthKit error',
  ])
})

test('a phone without the part has no health data', async () => {
  const missing = () => Promise.reject(new Error('not implemented'))
  const { health, errors } = phone({ isHealthKitAvailable: missing, addListener: missing })
  // A failed check simply means no, and refused addListener calls are ignored, so neither reaches
  // onError.
  expect(await health.isHealthKitAvailable()).toBe(false)
  expect(errors).toEqual([])
})

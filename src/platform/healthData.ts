import { isPhone } from './device'
import type { HealthData, HealthSync } from './healthSync'
import type { Unsubscribe } from './inbox'
import { isObject, isText } from './localStore'
import type { Settings } from './settings'

interface HealthKitListeners {
  /** The store has workouts that it hasn't told of before. */
  readonly onWorkoutsReceived: () => void
  readonly onError: (error: Error) => void
}

/** The workouts that other apps and a watch leave in the phone's health store. */
export interface HealthKitApi {
  listen(listeners: HealthKitListeners): Unsubscribe
  isHealthKitAvailable(): Promise<boolean>
  /** Asks to read the store; whether that may be. */
  requestAuthorization(): Promise<boolean>
  /** Leaves out what is in the store already. */
  initializeForwardOnlySync(): Promise<void>
  /** Tells of new workouts from now on. What goes wrong here, listeners hear of. */
  startNativeBackgroundSync(): Promise<void>
  syncAllDataAndReturn(): Promise<HealthData>
  /** Marks the data pulled last as taken: they don't come again. */
  commitPendingAnchors(): Promise<void>
  /** Lets listeners hear of the last report again with the next one: its data were not taken after all. */
  forgetReported(): void
}

const quantities = [
  'StepCount',
  'DistanceWalkingRunning',
  'DistanceCycling',
  'DistanceWheelchair',
  'PushCount',
  'DistanceSwimming',
  'SwimmingStrokeCount',
  'VO2Max',
  'BasalEnergyBurned',
  'ActiveEnergyBurned',
  'FlightsClimbed',
  'AppleExerciseTime',
  'AppleStandTime',
  'WalkingSpeed',
  'WalkingStepLength',
  'RunningStrideLength',
  'RunningVerticalOscillation',
  'RunningGroundContactTime',
  'RunningPower',
  'RunningSpeed',
  'HeartRate',
  'RestingHeartRate',
  'WalkingHeartRateAverage',
  'HeartRateVariabilitySDNN',
  'HeartRateRecoveryOneMinute',
]

/** What the app asks to read; it writes nothing. */
const readTypes = [
  'HKWorkoutTypeIdentifier',
  'HKWorkoutRouteTypeIdentifier',
  ...quantities.map((name) => `HKQuantityTypeIdentifier${name}`),
]

export function createHealthKitApi(sync: HealthSync): HealthKitApi {
  const listeners = new Set<HealthKitListeners>()
  const reported = new Set<string>()

  function report(context: string, error: unknown) {
    const failure = new Error(`HealthKit [${context}]: ${error}`, { cause: error })
    for (const { onError } of listeners) onError(failure)
  }
  /** Runs a step of the phone's part, whose failure listeners hear of. */
  async function run<Result>(context: string, step: () => Promise<Result>): Promise<Result> {
    try {
      return await step()
    } catch (error) {
      report(context, error)
      throw error
    }
  }
  const attempt = (context: string, step: () => Promise<void>) => run(context, step).catch(() => {})

  /** Whether a workout is new. One without an id always is. */
  function isNew(element: unknown) {
    if (!isObject(element)) return false
    const { uuid } = isObject(element.workout) ? element.workout : {}
    if (uuid === undefined || uuid === null) return true
    const isKnown = reported.has(String(uuid))
    reported.add(String(uuid))
    return !isKnown
  }

  const hear = (event: Parameters<HealthSync['addListener']>[0], listener: (data: HealthData) => void) =>
    // A phone without the part never tells of anything.
    void sync.addListener(event, listener).catch(() => {})
  hear('onHealthDataUpdate', ({ workouts }) => {
    if (!Array.isArray(workouts) || workouts.filter(isNew).length === 0) return
    for (const { onWorkoutsReceived } of listeners) onWorkoutsReceived()
  })
  hear('onHealthKitError', ({ context, error }) =>
    report(isText(context) ? context : 'Unknown context', isText(error) ? error : 'Unknown HealthKit error'),
  )

  return {
    listen(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    isHealthKitAvailable: () =>
      sync.isHealthKitAvailable().then(
        ({ value }) => value === true,
        () => false,
      ),
    requestAuthorization: () =>
      run('Authorization', () => sync.requestAuthorization({ read: readTypes })).then(
        ({ value }) => value === true,
        () => false,
      ),
    initializeForwardOnlySync: () =>
      attempt('Initialize forward-only sync', () => sync.initializeForwardOnlySync()),
    async startNativeBackgroundSync() {
      await attempt('Starting HealthKit sync', () => sync.startHealthKitSync())
      await attempt('Start native background sync', () => sync.startBackgroundSync())
    },
    syncAllDataAndReturn: async () =>
      (await run('Sync all data and return', () => sync.syncAllDataAndReturn())) ?? {},
    commitPendingAnchors: () => run('Commit pending anchors', () => sync.commitPendingAnchors()),
    forgetReported: () => reported.clear(),
  }
}

let opened: Promise<HealthKitApi | undefined> | undefined

/** The health store of this phone, or the local one in its place; nothing in a browser, which has none. */
export function openHealthKit(settings: Pick<Settings, 'local'>): Promise<HealthKitApi | undefined> {
  opened ??= open(settings)
  return opened
}

async function open({ local }: Pick<Settings, 'local'>) {
  if (local) return createHealthKitApi((await import('./healthDataLocal')).localHealthSync())
  if (!isPhone()) return undefined
  const { registerPlugin } = await import('@capacitor/core')
  return createHealthKitApi(registerPlugin<HealthSync>('com.halvex.health_sync'))
}

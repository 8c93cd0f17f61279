/** Plain JSON, as the phone gives it. */
export type HealthData = Readonly<Record<string, unknown>>

/** The phone's own part: it watches the health store, also while the app is closed. */
export interface HealthSync {
  isHealthKitAvailable(): Promise<{ readonly value?: boolean }>
  requestAuthorization(options: { readonly read: readonly string[] }): Promise<{ readonly value?: boolean }>
  initializeForwardOnlySync(): Promise<void>
  startHealthKitSync(): Promise<void>
  startBackgroundSync(): Promise<void>
  /** All workouts that weren't committed yet, under `workouts`. */
  syncAllDataAndReturn(): Promise<HealthData | undefined>
  commitPendingAnchors(): Promise<void>
  addListener(
    event: 'onHealthDataUpdate' | 'onHealthKitError',
    listener: (data: HealthData) => void,
  ): Promise<unknown>
}

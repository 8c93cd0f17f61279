/*
 * Plays the phone's part of the health data from memory. One workout stays pending, for reports
 * and pulls alike, until commitPendingAnchors empties the list.
 */
import { now } from '../lib/now'
import type { HealthSync } from './healthSync'

type Listener = Parameters<HealthSync['addListener']>[1]

/** Stands in for a phone's health store: there, somebody has run this morning. */
export function localHealthSync(): HealthSync {
  const listeners: Listener[] = []
  const startDate = new Date(now()).toISOString()
  // The uuid holds only the UTC day, so starting again on that day offers the same workout, not
  // another one.
  let pending: readonly object[] = [
    {
      workout: {
        uuid: `run-${startDate.slice(0, 10)}`,
        name: 'Morning run',
        startDate,
        distance: 5230,
        duration: 1672,
      },
    },
  ]
  return {
    isHealthKitAvailable: async () => ({ value: true }),
    requestAuthorization: async () => ({ value: true }),
    initializeForwardOnlySync: async () => {},
    startHealthKitSync: async () => {},
    async startBackgroundSync() {
      for (const tell of listeners) tell({ workouts: pending })
    },
    syncAllDataAndReturn: async () => ({ workouts: pending }),
    async commitPendingAnchors() {
      pending = []
    },
    async addListener(event, listener) {
      // Nothing fails here, so listeners for errors are not kept.
      if (event === 'onHealthDataUpdate') listeners.push(listener)
    },
  }
}

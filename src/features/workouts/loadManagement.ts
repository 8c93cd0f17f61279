export type LoadManagementTrainingStatus = 'losingFitness' | 'raceZone' | 'productive' | 'dangerZone'

/** How much an athlete has trained by one day, lately and in the long run, and how ready that makes them. */
export interface LoadManagement {
  readonly uid: number
  readonly date: number
  readonly trainingLoad: number
  readonly acuteLoad: number
  readonly chronicLoad: number
  readonly acuteChronicRatio: number
  /** 1 is 100 %. */
  readonly readinessPct: number
  readonly trainingStatus: LoadManagementTrainingStatus
}

/** The results against which an athlete's power is measured: `targetWatts` turns a goal into watts with them. */
export interface PaceManagement {
  readonly id: number
  readonly uid: number
  readonly timestamp: number
  /** The watts of a goal of 1. */
  readonly benchmark: number
  readonly maxWatts: number
  readonly createdAt: number
  readonly updatedAt: number
}

import type { WorkoutActivity } from './activity'

/** The totals of somebody's training in one period, in meters and seconds. */
export interface WorkoutSummary {
  readonly uid: number
  /** The start of the period's first day. */
  readonly date: number
  readonly distance: number
  readonly time: number
  readonly count: number
  readonly points: number
  readonly campaignId?: number
}

export interface WorkoutActivityCount {
  readonly activity: WorkoutActivity
  readonly count: number
  /** Stands for all activities that a chart doesn't show one by one. */
  readonly isSummaryForOther?: boolean
}

/** The activity that somebody does most, and its share of their workouts. */
export interface WorkoutActivityPercent {
  readonly activity: WorkoutActivity
  readonly count: number
  readonly percentOfTotal: number
}

import { singleDigitTime } from '../../lib/durations'
import { compact, formatGrouped } from '../../lib/numbers'
import { type DistanceUnit, distanceUnits, metersToUnit } from '../../lib/units'
import type { GroupSport } from '../groups/group'
import type { TrainingTotals } from '../summaries/summaries'

/** A measure of training. */
export type SummaryMetric = keyof TrainingTotals

export const metricTitles: Readonly<Record<SummaryMetric, string>> = {
  distance: 'Distance',
  time: 'Active Time',
  workoutsCount: 'Workouts',
  points: 'Points',
}

/** The metrics to choose from, in the order of their tabs: points count while there is a campaign. */
export const offeredMetrics = (hasCampaign: boolean): readonly SummaryMetric[] => [
  hasCampaign ? 'points' : 'workoutsCount',
  'time',
  'distance',
]

/** The unit in which a team of each sport adds its distances up. */
export const distanceUnitOf: Readonly<Record<GroupSport, DistanceUnit>> = {
  rowing: 'meters',
  running: 'miles',
  swimming: 'yards',
  other: 'meters',
}

interface MetricText {
  readonly value: string
  /** Empty where the value says it all. */
  readonly unit: string
}

/** A total as people read it: 12.3 km; 1d 2h; 4; 1,234 pts */
export function metricText(metric: SummaryMetric, total: number, sport: GroupSport): MetricText {
  switch (metric) {
    case 'distance': {
      const sportUnit = distanceUnitOf[sport]
      const unit = sportUnit === 'meters' ? 'kilometers' : sportUnit
      return { value: compact(metersToUnit(total, unit)), unit: distanceUnits[unit].label }
    }
    case 'time':
      return { value: singleDigitTime(total), unit: '' }
    case 'workoutsCount':
      return { value: formatGrouped(total), unit: '' }
    case 'points':
      return { value: formatGrouped(total), unit: total === 1 ? 'pt' : 'pts' }
  }
}

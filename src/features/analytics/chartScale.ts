import { hoursMinutes } from '../../lib/durations'
import { compactRounded, formatGrouped } from '../../lib/numbers'
import { distanceUnits, metersToUnit, metersToUnitDisplayLabeled } from '../../lib/units'
import type { GroupSport } from '../groups/group'
import { distanceUnitOf, type SummaryMetric } from './metrics'
import type { BarGraphStat } from './trainingBars'

const hour = 3600
const upTo = (value: number, step: number) => Math.ceil(value / step) * step

/** The value axis of a chart whose highest bar is this one. */
export function axisOf(
  metric: SummaryMetric,
  highest: number,
): { readonly maxY: number; readonly interval: number } {
  const maxY = topOf(metric, highest)
  const quarter = maxY / 4
  if (metric === 'time') return { maxY, interval: upTo(quarter, hour) }
  const round = metric === 'points' && roundSteps.find((step) => step <= quarter)
  return { maxY, interval: round ? upTo(quarter, round) : quarter }
}

const roundSteps = [1_000_000, 100_000, 50_000, 25_000, 10_000, 5000, 2500, 1000, 500, 250, 100, 50, 10, 5]

const roundDigits = [1, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10]

/** The next larger step whose labels are whole: 57 becomes 60, 312 becomes 400. */
export function wholeStep(step: number): number {
  const power = 10 ** Math.floor(Math.log10(Math.max(1, step)))
  const steps = roundDigits.map((digit) => digit * power).filter(Number.isInteger)
  return steps.find((round) => round >= step) ?? 10 * power
}

function topOf(metric: SummaryMetric, highest: number): number {
  switch (metric) {
    case 'time':
      return Math.max(4 * hour, upTo(highest, hour))
    case 'distance':
      return highest > 1000 ? upTo(highest, 4000) : Math.max(4, upTo(highest, 4))
    default:
      return Math.max(4, upTo(1.2 * highest, 4))
  }
}

/** What a chart draws of a bar: a distance in the unit of the team's sport. */
export const barValue = (bar: BarGraphStat, metric: SummaryMetric, sport: GroupSport): number =>
  metric === 'distance' ? metersToUnit(bar.distance, distanceUnitOf[sport]) : bar[metric]

/** The name of the value axis. */
export const axisName = (metric: SummaryMetric, sport: GroupSport): string =>
  ({
    points: 'Points',
    workoutsCount: '# of Workouts',
    time: 'Training Hours',
    distance: `Distance (${distanceUnits[distanceUnitOf[sport]].name}s)`,
  })[metric]

/** A label of the value axis: 2 hours; 12.5k points; 12K meters */
export function stepText(metric: SummaryMetric, value: number): string {
  if (metric === 'time') return formatGrouped(value / hour)
  return metric === 'points' ? pointsText(value) : compactRounded(value)
}

/** 950; 1.2k; 1.5M */
function pointsText(value: number): string {
  if (value >= 1_000_000) return `${formatGrouped(value / 1_000_000, 1)}M`
  return value >= 1000 ? `${formatGrouped(value / 1000, 1)}k` : formatGrouped(value)
}

/** What the tooltip of a bar says. */
export function valueText(bar: BarGraphStat, metric: SummaryMetric, sport: GroupSport): string {
  switch (metric) {
    case 'points':
      return `${pointsText(bar.points)} ${bar.points === 1 ? 'pt' : 'pts'}`
    case 'workoutsCount':
      return String(bar.workoutsCount)
    case 'time':
      return hoursMinutes(bar.time)
    case 'distance':
      return metersToUnitDisplayLabeled(bar.distance, distanceUnitOf[sport])
  }
}

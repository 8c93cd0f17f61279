import { compactDate } from '../../lib/dateTexts'
import { secondsToTime } from '../../lib/durations'
import { formatGrouped } from '../../lib/numbers'
import { metersToUnitDisplayLabeled } from '../../lib/units'
import type { GroupSport } from '../groups/group'
import { type BenchmarkEntry, benchmarksPlaceholderEntries } from './benchmark'
import { type PaceSplit, splitOfMeters, withSuffix } from './pace'

// Texts of a benchmark: `personal` takes the athlete's own results, otherwise the team's count.

const paceOf: Readonly<Record<GroupSport, PaceSplit>> = {
  rowing: 'minutesPer500m',
  running: 'minutesPerMile',
  swimming: 'minutesPer100yds',
  other: 'minutesPerMile',
}

type Definition = Pick<BenchmarkEntry, 'filterUnit' | 'unitFilterValue'>

const metersOf = ({ userMeters, teamMeters }: BenchmarkEntry, personal: boolean) =>
  (personal ? userMeters : teamMeters) ?? 0
const secondsOf = ({ userWorkingSeconds, teamWorkingSeconds }: BenchmarkEntry, personal: boolean) =>
  (personal ? userWorkingSeconds : teamWorkingSeconds) ?? 0

/** 2,000m; 1 mi; 500 yd; 30:00 */
export function getUnitTitle({ filterUnit, unitFilterValue }: Definition): string {
  if (filterUnit === 'workingSeconds') return secondsToTime(unitFilterValue)
  return `${formatGrouped(unitFilterValue, 2)}${{ meters: 'm', miles: ' mi', yards: ' yd' }[filterUnit]}`
}

/** 203 W: the best of the athlete, or the mean of the team. */
export function getUnitWattsText({ userBest, teamAverage }: BenchmarkEntry, personal: boolean): string {
  const watts = personal ? userBest : teamAverage
  return watts === undefined ? '-' : `${Math.round(watts)} W`
}

/** 7:30 */
export function getUnitTimeText(entry: BenchmarkEntry, personal: boolean): string {
  const seconds = secondsOf(entry, personal)
  return seconds > 0 ? secondsToTime(seconds) : '-'
}

/** 2,000 m; 1.00 mi */
export function getUnitDistanceText(entry: BenchmarkEntry, personal: boolean): string {
  const meters = metersOf(entry, personal)
  const { filterUnit } = entry
  return meters > 0
    ? metersToUnitDisplayLabeled(meters, filterUnit === 'workingSeconds' ? 'meters' : filterUnit)
    : '-'
}

/** 1:52.5 /500m, in the way of the sport */
export function getUnitPaceText(
  entry: BenchmarkEntry,
  sport: GroupSport,
  personal: boolean,
  showUnit = true,
): string {
  const pace = splitOfMeters(paceOf[sport], metersOf(entry, personal), secondsOf(entry, personal))
  return pace ? (showUnit ? withSuffix(pace, paceOf[sport]) : pace) : '-'
}

/** 03/05/2027: when the athlete was at their best. It is a day, wherever one reads it. */
export const getUnitDateText = ({ userTimestamp }: BenchmarkEntry, personal: boolean): string =>
  personal && userTimestamp !== undefined
    ? compactDate(new Date(userTimestamp).toISOString().slice(0, 10))
    : '-'

export interface BenchmarkColumn extends Definition {
  readonly title: string
  /** The athlete's best, for the column's title says in what. */
  readonly text: (entry: BenchmarkEntry) => string
}

/** The standard tests of a sport as columns of a table. */
export const benchmarkColumnsOf = (sport: GroupSport): readonly BenchmarkColumn[] =>
  benchmarksPlaceholderEntries(sport).map((entry, index) => {
    const { filterUnit, unitFilterValue } = entry
    const [unit, text]: [string, BenchmarkColumn['text']] =
      sport !== 'rowing'
        ? ['Time', (entry) => getUnitTimeText(entry, true)]
        : index === 0
          ? ['Watts', (entry) => getUnitWattsText(entry, true)]
          : ['/500m', (entry) => getUnitPaceText(entry, sport, true, false)]
    return { filterUnit, unitFilterValue, title: `${getUnitTitle(entry)} PR (${unit})`, text }
  })

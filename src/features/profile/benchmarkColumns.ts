import type { GroupSport } from '../groups/group'
import type { BenchmarkEntry } from '../workouts/benchmark'
import {
  getUnitDateText,
  getUnitDistanceText,
  getUnitPaceText,
  getUnitTimeText,
  getUnitTitle,
  getUnitWattsText,
} from '../workouts/benchmarkTexts'

type ResultText = (entry: BenchmarkEntry, personal: boolean, sport: GroupSport) => string

/** The text of the results in a test: for a distance the time, for a time the distance. */
const timeDistance: ResultText = (entry, personal) =>
  entry.filterUnit === 'workingSeconds'
    ? getUnitDistanceText(entry, personal)
    : getUnitTimeText(entry, personal)

/** The columns of the table of benchmarks, from left to right. */
export const benchmarkTableColumns = {
  workout: { title: 'Workout', text: getUnitTitle },
  watts: { title: 'Watts', text: getUnitWattsText },
  timeDistance: { title: 'Time / Distance', text: timeDistance },
  time: { title: 'Time', text: getUnitTimeText },
  pace: { title: 'Pace', text: (entry, personal, sport) => getUnitPaceText(entry, sport, personal) },
  date: { title: 'Date', text: getUnitDateText },
} as const satisfies Record<string, { readonly title: string; readonly text: ResultText }>

export type BenchmarkTableColumn = keyof typeof benchmarkTableColumns

/** The columns for an athlete's own results, or for their team's. */
export const getColumns = (isPersonal: boolean, sport: GroupSport): readonly BenchmarkTableColumn[] => [
  'workout',
  ...(sport === 'rowing' ? (['watts', 'timeDistance'] as const) : (['time'] as const)),
  'pace',
  ...(isPersonal ? (['date'] as const) : []),
]

/** The lines beside the chart, which tell of one result. */
export function resultLines(entry: BenchmarkEntry, sport: GroupSport, personal: boolean) {
  const lines: (readonly [name: string, text: string])[] = [
    [entry.filterUnit === 'workingSeconds' ? 'Distance' : 'Time', timeDistance(entry, personal, sport)],
    ['Pace', getUnitPaceText(entry, sport, personal)],
  ]
  if (sport === 'rowing') lines.unshift(['Watts', getUnitWattsText(entry, personal)])
  if (personal) lines.push(['Date', getUnitDateText(entry, personal)])
  return lines
}

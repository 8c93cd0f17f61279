import Tooltip from '@mui/material/Tooltip'
import { useState } from 'react'
import { useWindowSize } from '../../../design/windowSize'
import type { GroupSport } from '../../groups/group'
import type { BenchmarkEntry } from '../../workouts/benchmark'
import { getUnitTitle } from '../../workouts/benchmarkTexts'
import { resultLines } from '../benchmarkColumns'
import { nearest, onAxis, type Point, radarShares } from '../radar'
import styles from './BenchmarksChart.module.css'
import { outline, RadarWeb, webRadius } from './RadarWeb'

type Series = 'user' | 'team'

/** A point of the chart, and what it stands for. */
interface Result extends Point {
  readonly series: Series
  readonly entry: BenchmarkEntry
}

interface BenchmarksChartProps {
  benchmarks: readonly BenchmarkEntry[]
  sport: GroupSport
  /** Whose results they are. */
  firstName: string
}

/** An athlete's best results around the middle, with the team's averages behind them. */
export function BenchmarksChart({ benchmarks, sport, firstName }: BenchmarksChartProps) {
  const isWide = useWindowSize().isBiggerThanMedium
  const [pointed, setPointed] = useState<Result>()
  const shares = radarShares(benchmarks)
  const place = (series: Series) =>
    shares.map((share, index) => onAxis(index, shares.length, share[series] * webRadius))
  const results = (['team', 'user'] as const).flatMap((series) =>
    place(series).flatMap((point, index): Result | [] => {
      const entry = benchmarks[index]
      const isThere = series === 'user' ? entry?.userBest : entry?.teamBest
      return entry && isThere ? { ...point, series, entry } : []
    }),
  )
  return (
    <RadarWeb
      titles={benchmarks.map(getUnitTitle)}
      titleOffset={0.16}
      label={`The benchmarks of ${firstName} beside the team’s averages`}
      onPoint={(point) => setPointed(point && nearest(results, point, isWide ? 5 : 10))}
    >
      {(['team', 'user'] as const).map((series) => (
        <g key={series} className={styles[series]}>
          <polygon points={outline(place(series))} />
          {place(series).map(({ x, y }, index) => (
            <circle key={benchmarks[index] && getUnitTitle(benchmarks[index])} cx={x} cy={y} r={4} />
          ))}
        </g>
      ))}
      {results.map((result) => (
        <ResultTooltip
          key={`${result.series} ${getUnitTitle(result.entry)}`}
          {...{ result, sport, firstName, isWide }}
          isOpen={pointed?.series === result.series && pointed.entry === result.entry}
        />
      ))}
    </RadarWeb>
  )
}

interface ResultTooltipProps {
  result: Result
  sport: GroupSport
  firstName: string
  isWide: boolean
  isOpen: boolean
}

/** Tells of a result beside its point. */
function ResultTooltip({ result, sport, firstName, isWide, isOpen }: ResultTooltipProps) {
  const { x, y, series, entry } = result
  const isUser = series === 'user'
  return (
    <Tooltip
      open={isOpen}
      arrow={isWide}
      placement="top"
      classes={{ tooltip: styles.tooltip }}
      slotProps={{ popper: { modifiers: [{ name: 'offset', options: { offset: [0, isWide ? 0 : 16] } }] } }}
      title={
        <>
          <b>{`${isUser ? `${firstName}'s` : 'Team'} ${getUnitTitle(entry)} ${isUser ? 'PR' : 'Avg'}`}</b>
          {resultLines(entry, sport, isUser).map(([name, value]) => (
            <span key={name}>
              <b>{name}: </b>
              {value}
            </span>
          ))}
        </>
      }
    >
      <circle className={styles.place} cx={x} cy={y} r={4} />
    </Tooltip>
  )
}

/** Says which colour is whose. */
export const BenchmarkChartLegend = ({ firstName }: { firstName: string }) => (
  <ul className={styles.legend}>
    <li className={styles.userEntry}>{firstName}</li>
    <li className={styles.teamEntry}>Team Avg.</li>
  </ul>
)

import Tooltip from '@mui/material/Tooltip'
import { useWindowSize } from '../../../design/windowSize'
import type { GroupSport } from '../../groups/group'
import type { BenchmarkEntry } from '../../workouts/benchmark'
import { getUnitTitle } from '../../workouts/benchmarkTexts'
import { resultLines } from '../benchmarkColumns'
import { onAxis, radarShares } from '../radar'
import styles from './BenchmarksChart.module.css'
import { outline, RadarWeb, webRadius } from './RadarWeb'

interface BenchmarksChartProps {
  benchmarks: readonly BenchmarkEntry[]
  sport: GroupSport
  /** Whose results they are. */
  firstName: string
}

/** An athlete's best results around the middle, with the team's averages behind them. */
export function BenchmarksChart({ benchmarks, sport, firstName }: BenchmarksChartProps) {
  const shares = radarShares(benchmarks)
  const place = (series: 'user' | 'team') =>
    shares.map((share, index) => onAxis(index, shares.length, share[series] * webRadius))
  return (
    <RadarWeb
      titles={benchmarks.map(getUnitTitle)}
      titleOffset={0.16}
      label={`The benchmarks of ${firstName} beside the team’s averages`}
    >
      {(['team', 'user'] as const).map((series) => (
        <g key={series} className={styles[series]}>
          <polygon points={outline(place(series))} />
          {place(series).map(({ x, y }, index) => (
            <circle key={benchmarks[index] && getUnitTitle(benchmarks[index])} cx={x} cy={y} r={4} />
          ))}
        </g>
      ))}
      {(['team', 'user'] as const).map((series) =>
        place(series).map(({ x, y }, index) => {
          const entry = benchmarks[index]
          const hasResult = entry && (series === 'user' ? entry.userBest : entry.teamBest)
          if (!hasResult) return null
          return (
            <ResultTooltip
              key={`${series} ${getUnitTitle(entry)}`}
              {...{ x, y, entry, sport, firstName }}
              isUser={series === 'user'}
            />
          )
        }),
      )}
    </RadarWeb>
  )
}

interface ResultTooltipProps {
  x: number
  y: number
  entry: BenchmarkEntry
  sport: GroupSport
  firstName: string
  isUser: boolean
}

/** Tells of a result while a finger or the mouse is near its point. */
function ResultTooltip({ x, y, entry, sport, firstName, isUser }: ResultTooltipProps) {
  const isWide = useWindowSize().isBiggerThanMedium
  return (
    <Tooltip
      arrow={isWide}
      enterTouchDelay={0}
      leaveTouchDelay={0}
      placement="top"
      classes={{ tooltip: styles.tooltip }}
      slotProps={{ popper: { modifiers: [{ name: 'offset', options: { offset: [0, isWide ? 0 : 16] } }] } }}
      title={
        <>
          <b>{`${isUser ? `${firstName}’s` : 'Team'} ${getUnitTitle(entry)} ${isUser ? 'PR' : 'Avg'}`}</b>
          {resultLines(entry, sport, isUser).map(([name, value]) => (
            <span key={name}>
              <b>{name}: </b>
              {value}
            </span>
          ))}
        </>
      }
    >
      <circle className={styles.near} cx={x} cy={y} r={isWide ? 9 : 14} />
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

import { useDrawingArea, useYScale } from '@mui/x-charts/hooks'
import { format } from 'date-fns'
import { type ReactNode, useMemo } from 'react'
import { HXPalette } from '../../../design/theme/tokens'
import { TrendChart } from '../../../design/views/TrendChart'
import { addDays } from '../../../lib/dates'
import { useCurrentRange } from '../../timeSeries/useCurrentRange'
import type { LoadManagement } from '../../workouts/loadManagement'
import { highestReadiness, readinessOf } from '../../workouts/readiness'
import styles from './ReadinessChart.module.css'

const zones = [
  { name: 'Danger Zone', from: 0, to: 40, color: '#F44336' },
  { name: 'Productive Training Zone', from: 43, to: 80, color: '#4CAF50' },
  { name: 'Race Zone', from: 83, to: 120, color: '#9E9E9E' },
  { name: 'Losing Fitness', from: 123, to: 160, color: '#2196F3' },
] as const

interface ReadinessChartProps {
  entries: readonly LoadManagement[]
  /** Stands in for them. */
  notice: ReactNode
}

/** How ready somebody was to perform on each of the last 30 days, over what that means. */
export default function ReadinessChart({ entries, notice }: ReadinessChartProps) {
  const range = useCurrentRange('last30Days')
  const lines = useMemo(
    () => [
      {
        id: 'readiness',
        name: 'Readiness',
        color: HXPalette.primary.main,
        trend: readinessOf(entries, range),
      },
    ],
    [entries, range],
  )
  const dateText = (day: number) => format(addDays(range.start, day), 'M/d')
  return (
    <TrendChart
      lines={lines}
      height={300}
      scale={{ min: 0, max: highestReadiness, step: 20 }}
      leftAxisName="Readiness %"
      labelOf={(day) => (day % 7 === 0 ? dateText(day) : '')}
      dateOf={dateText}
      formatValue={(value) => `${Math.trunc(value)}%`}
      notice={notice}
    >
      <Zones />
    </TrendChart>
  )
}

function Zones() {
  const { left, width } = useDrawingArea()
  const scale = useYScale()
  const y = (value: number) => Number(scale(value))
  return zones.map(({ name, from, to, color }) => (
    <g key={name} className={styles.zone}>
      <rect x={left} y={y(to)} width={width} height={y(from) - y(to)} fill={color} />
      <text x={left + 8} y={(y(from) + y(to)) / 2}>
        {name}
      </text>
    </g>
  ))
}

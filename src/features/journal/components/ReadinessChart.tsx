import { useDrawingArea, useYScale } from '@mui/x-charts/hooks'
import { type ReactNode, useMemo } from 'react'
import { HXPalette } from '../../../design/theme/tokens'
import { type Trend, TrendChart } from '../../../design/views/TrendChart'
import { addDays } from '../../../lib/dates'
import { compactMonthDay } from '../../../lib/dateTexts'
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
  const dateText = (day: number) => compactMonthDay(addDays(range.start, day))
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
      <Zones trend={lines[0]?.trend ?? []} />
    </TrendChart>
  )
}

/** The zones, each with its name where the curve leaves room for it. */
function Zones({ trend }: { trend: Trend }) {
  const { left, width } = useDrawingArea()
  const scale = useYScale()
  const y = (value: number) => Number(scale(value))
  const curve = trend.flatMap((value, day) =>
    value === null ? [] : { x: left + (width * day) / (trend.length - 1), y: y(value) },
  )
  return zones.map(({ name, from, to, color }) => {
    const size = { width: letterWidth * name.length, height: 16 }
    const room = width - 16 - size.width
    // Between the lines of the grid, as far to the left as can be.
    const places = [0, 0.25, 0.5, 0.75, 1].flatMap((part) =>
      [to - 10, to - 30].map((value) => ({
        x: left + 8 + part * room,
        y: y(value) - size.height / 2,
        ...size,
      })),
    )
    const place = places.find((each) => !crosses(curve, each)) ?? places[0]
    return (
      <g key={name} className={styles.zone}>
        <rect x={left} y={y(to)} width={width} height={y(from) - y(to)} fill={color} />
        <text x={place?.x} y={place && place.y + size.height / 2}>
          {name}
        </text>
      </g>
    )
  })
}

/** About, of the names' font. */
const letterWidth = 6.3

interface Point {
  readonly x: number
  readonly y: number
}

/** Whether a curve comes near a box. */
const crosses = (curve: readonly Point[], box: Point & { readonly width: number; readonly height: number }) =>
  curve.some((point, index) => {
    const next = curve[index + 1] ?? point
    return (
      next.x > box.x &&
      point.x < box.x + box.width &&
      Math.max(point.y, next.y) > box.y &&
      Math.min(point.y, next.y) < box.y + box.height
    )
  })

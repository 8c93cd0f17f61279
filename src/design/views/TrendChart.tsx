import { LineChart } from '@mui/x-charts/LineChart'
import type { ReactNode } from 'react'
import { withoutNoise } from '../../lib/numbers'
import { HXPalette } from '../theme/tokens'
import styles from './TrendChart.module.css'

/** A value for each place on the axis, or none. */
export type Trend = readonly (number | null)[]

interface TrendLine {
  readonly id: string
  readonly name: string
  readonly color: string
  readonly trend: Trend
}

interface TrendChartProps {
  lines: readonly TrendLine[]
  /** Where the values stand; without it one place apart. */
  places?: readonly number[]
  height: number
  /** The lowest and the highest value, and how far its labels are apart. */
  scale: { readonly min: number; readonly max: number; readonly step: number }
  leftAxisName?: string
  /** A label of the value axis. */
  formatStep?: (value: number) => string
  /** The text under a place; an empty one under those without. */
  labelOf: (index: number) => string
  /** What the tooltip says of a place. */
  dateOf: (index: number) => string
  formatValue: (value: number) => string
  showMarks?: boolean
  /** Joins the values by straight lines. */
  isStraight?: boolean
  /** Fills what lies below the lines with a tint of their colour. */
  hasArea?: boolean
  /** The part of the width that stays free on each side. */
  margin?: number
  /** Lies over the chart while that is empty: why, or that its values are still to come. */
  notice?: ReactNode
  /** Drawn into the chart. */
  children?: ReactNode
}

/** The look of tooltips, also for other charts. */
export const chartTooltip = styles.tooltip

const tickStyle = { fontSize: 10, fill: HXPalette.neutral[700] }

/** Values over time, as curves that join the days on both sides of a gap. */
export function TrendChart(props: TrendChartProps) {
  const { lines, height, scale, leftAxisName, labelOf, dateOf, formatValue, showMarks } = props
  const { formatStep = String, isStraight, hasArea = false } = props
  const indexes = (lines[0]?.trend ?? []).map((_, index) => index)
  const places = props.places ?? indexes
  const last = Math.max(indexes.length - 1, 0)
  // A single place stands in the middle.
  const margin = last === 0 ? 1 : (props.margin ?? 0) * last
  const steps = Array.from(
    { length: Math.floor(withoutNoise((scale.max - scale.min) / scale.step)) + 1 },
    (_, step) => scale.min + step * scale.step,
  )
  const axisWidth = leftAxisName ? 52 : 44
  return (
    <div className={styles.frame}>
      <LineChart
        className={styles.chart}
        height={height}
        hideLegend
        // At the right, half of a date: "Nov 30".
        margin={{ top: 8, right: 20, bottom: 0, left: 0 }}
        grid={{ horizontal: true }}
        series={lines.map(({ id, name, color, trend }) => ({
          id,
          label: name,
          color,
          data: trend,
          curve: isStraight ? ('linear' as const) : ('monotoneX' as const),
          connectNulls: true,
          // A single value would be no line.
          showMark: showMarks || trend.filter((value) => value !== null).length === 1,
          area: hasArea,
          shape: 'circle' as const,
          valueFormatter: (value: number | null) => (value === null ? null : formatValue(value)),
        }))}
        xAxis={[
          {
            data: places,
            scaleType: 'linear',
            domainLimit: 'strict',
            min: -margin,
            max: last + margin,
            height: 32,
            disableLine: true,
            disableTicks: true,
            tickInterval: indexes.filter(labelOf),
            tickLabelStyle: tickStyle,
            valueFormatter: (place: number, { location }: { location: string }) =>
              location === 'tick' ? labelOf(place) : `Date: ${dateOf(places.indexOf(place))}`,
          },
        ]}
        yAxis={[
          {
            min: scale.min,
            max: scale.max,
            width: axisWidth,
            ...(leftAxisName && { label: leftAxisName }),
            labelStyle: { ...tickStyle, fontSize: 12, fontWeight: 600 },
            disableLine: true,
            disableTicks: true,
            tickInterval: steps,
            valueFormatter: formatStep,
            tickLabelStyle: tickStyle,
          },
        ]}
        slotProps={{
          line: { style: { strokeWidth: 3 } },
          tooltip: { trigger: 'axis', classes: { paper: styles.tooltip } },
        }}
      >
        {props.children}
      </LineChart>
      {props.notice && (
        <div className={styles.notice} style={{ paddingLeft: axisWidth }}>
          {props.notice}
        </div>
      )}
    </div>
  )
}

import type { CSSProperties, ReactNode } from 'react'
import styles from './HXBarChart.module.css'

interface HXBar {
  readonly label: string
  readonly value: number
  /** Shown while the bar is pointed at, pressed or focused. */
  readonly tooltip?: ReactNode
  /** What the bar says to screen readers; otherwise its label and value. */
  readonly description?: string
  /** Set where there is no room for the label. */
  readonly hidesLabel?: boolean
}

interface HXBarChartProps {
  bars: readonly HXBar[]
  /** Top of the value axis. */
  maxY: number
  /** Between two labels of the value axis. */
  interval: number
  formatStep?: (value: number) => string
  /** Labels the top of the value axis too, where that isn't too near to the last step. */
  labelsTop?: boolean
  /** In pixels; bars get thinner where there are too many. */
  barWidth?: number
  turnsLabels?: boolean
  /** Without a name it says nothing below the labels. */
  bottomAxisName?: string
  leftAxisName: string
  /** For screen readers; otherwise the names of both axes. */
  label?: string
  className?: string | undefined
  /** Shown in place of bars, when there is nothing to show. */
  overlay?: ReactNode
}

/** Bars over a row of labels. */
export function HXBarChart(props: HXBarChartProps) {
  const { bars, maxY, interval, formatStep = String, labelsTop, barWidth = 32, turnsLabels } = props
  const { bottomAxisName, leftAxisName, label, className = '', overlay } = props
  const steps = Array.from({ length: Math.floor(maxY / interval) + 1 }, (_, step) => step * interval)
  if (labelsTop && (maxY % interval) / maxY >= 0.15) steps.push(maxY)
  const part = (value: number) => `${(100 * value) / maxY}%`
  return (
    <figure
      className={`${styles.chart} ${className}`}
      aria-label={label ?? `${leftAxisName} by ${bottomAxisName}`}
    >
      <span className={styles.leftName}>{leftAxisName}</span>
      <div className={styles.area}>
        {steps.map((step) => (
          <div key={step} className={styles.step} style={{ bottom: part(step) }}>
            <span>{formatStep(step)}</span>
          </div>
        ))}
        <ul className={styles.bars} style={{ '--bar-width': `${barWidth}px` } as CSSProperties}>
          {bars.map(({ label, value, tooltip, description, hidesLabel }, index) => (
            <li key={label}>
              <button
                type="button"
                className={styles.bar}
                style={{ '--height': part(value), '--place': (index + 0.5) / bars.length } as CSSProperties}
                aria-label={description ?? `${label}: ${value}`}
              >
                {tooltip && <span className={styles.tooltip}>{tooltip}</span>}
              </button>
              {!hidesLabel && (
                <span className={turnsLabels ? styles.turnedLabel : styles.label} aria-hidden="true">
                  {label}
                </span>
              )}
            </li>
          ))}
        </ul>
        {overlay && <div className={styles.overlay}>{overlay}</div>}
      </div>
      {bottomAxisName && <figcaption className={styles.bottomName}>{bottomAxisName}</figcaption>}
    </figure>
  )
}

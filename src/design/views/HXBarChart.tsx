import type { CSSProperties, ReactNode } from 'react'
import styles from './HXBarChart.module.css'

export interface HXBar {
  readonly label: string
  readonly value: number
  /** Shown while the bar is pointed at, pressed or focused. */
  readonly tooltip?: string
}

interface HXBarChartProps {
  bars: readonly HXBar[]
  /** Top of the value axis. */
  maxY: number
  /** Between two labels of the value axis. */
  interval: number
  bottomAxisName: string
  leftAxisName: string
  /** Shown in place of bars, when there is nothing to show. */
  overlay?: ReactNode
}

/** Bars over a row of labels. */
export function HXBarChart({ bars, maxY, interval, bottomAxisName, leftAxisName, overlay }: HXBarChartProps) {
  const steps = Array.from({ length: Math.floor(maxY / interval) + 1 }, (_, step) => step * interval)
  const part = (value: number) => `${(100 * value) / maxY}%`
  return (
    <figure className={styles.chart} aria-label={`${leftAxisName} by ${bottomAxisName}`}>
      <span className={styles.leftName}>{leftAxisName}</span>
      <div className={styles.area}>
        {steps.map((step) => (
          <div key={step} className={styles.step} style={{ bottom: part(step) }}>
            <span>{step}</span>
          </div>
        ))}
        {overlay && <div className={styles.overlay}>{overlay}</div>}
        <ul className={styles.bars}>
          {bars.map(({ label, value, tooltip }) => (
            <li key={label}>
              <button
                type="button"
                className={styles.bar}
                style={{ '--height': part(value) } as CSSProperties}
                aria-label={`${label}: ${value}`}
              >
                {tooltip && <span className={styles.tooltip}>{tooltip}</span>}
              </button>
              <span className={styles.label} aria-hidden="true">
                {label}
              </span>
            </li>
          ))}
        </ul>
      </div>
      <figcaption className={styles.bottomName}>{bottomAxisName}</figcaption>
    </figure>
  )
}

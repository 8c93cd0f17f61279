import Slider from '@mui/material/Slider'
import { type ReactNode, useId } from 'react'
import styles from './EffortSlider.module.css'

interface EffortSliderProps {
  title: string
  /** Out of 10; nothing until it was rated. */
  effort: number | undefined
  onChanged: (effort: number) => void
  hint?: string
  /** At the end of the title. */
  action?: ReactNode
}

/** Rates how hard a workout felt, or is to be. */
export function EffortSlider({ title, effort, onChanged, hint, action }: EffortSliderProps) {
  const titleId = useId()
  const change = (_: unknown, value: number | number[]) => onChanged(Number(value))
  return (
    <div className={styles.effort}>
      <div className={styles.header}>
        <span id={titleId} className={styles.title}>
          {title}
        </span>
        {action}
      </div>
      {hint && <p className={styles.hint}>{hint}</p>}
      <p className={effort === undefined ? styles.unrated : styles.value} aria-hidden="true">
        {effort === undefined ? 'Slide to Rate' : effort}
      </p>
      <Slider
        className={styles.slider}
        aria-labelledby={titleId}
        min={1}
        max={10}
        marks
        value={Math.min(Math.max(effort ?? 1, 1), 10)}
        getAriaValueText={(value) => (effort === undefined ? 'Not rated' : `${value} out of 10`)}
        onChange={change}
        // Also tells of a press where the thumb stands already: that rates it 1.
        onChangeCommitted={change}
      />
      <div className={styles.scale} aria-hidden="true">
        <span>Easy</span>
        <span>Challenging</span>
        <span>Max Effort</span>
      </div>
    </div>
  )
}

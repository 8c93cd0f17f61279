import Slider from '@mui/material/Slider'
import { type ReactNode, useId, useState } from 'react'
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
  const [sliding, setSliding] = useState<number>()
  const shown = sliding ?? effort
  return (
    <div className={styles.effort}>
      <div className={styles.header}>
        <span id={titleId} className={styles.title}>
          {title}
        </span>
        {action}
      </div>
      {hint && <p className={styles.hint}>{hint}</p>}
      <p className={shown === undefined ? styles.unrated : styles.value} aria-hidden="true">
        {shown === undefined ? 'Slide to Rate' : shown}
      </p>
      <Slider
        className={styles.slider}
        aria-labelledby={titleId}
        min={1}
        max={10}
        marks
        value={Math.min(Math.max(shown ?? 1, 1), 10)}
        getAriaValueText={(value) => (shown === undefined ? 'Not rated' : `${value} out of 10`)}
        onChange={(_, value) => setSliding(value)}
        // Also tells of a press where the thumb stands already: that rates it 1.
        onChangeCommitted={(_, value) => {
          setSliding(undefined)
          onChanged(value)
        }}
        // The finger only came down here to scroll the page.
        onPointerCancel={() => setSliding(undefined)}
      />
      <div className={styles.scale} aria-hidden="true">
        <span>Easy</span>
        <span>Challenging</span>
        <span>Max Effort</span>
      </div>
    </div>
  )
}

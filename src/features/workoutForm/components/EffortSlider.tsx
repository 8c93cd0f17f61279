import Slider from '@mui/material/Slider'
import styles from './EffortSlider.module.css'

interface EffortSliderProps {
  /** Out of 10; nothing until it was rated. */
  effort: number | undefined
  onChanged: (effort: number) => void
  /** The id of its title. */
  labelledBy: string
}

/** Rates how hard a workout felt, or is to be. */
export function EffortSlider({ effort, onChanged, labelledBy }: EffortSliderProps) {
  const change = (_: unknown, value: number | number[]) => onChanged(Number(value))
  return (
    <div className={styles.effort}>
      <Slider
        className={styles.slider}
        aria-labelledby={labelledBy}
        min={1}
        max={10}
        marks
        value={Math.min(Math.max(effort ?? 1, 1), 10)}
        valueLabelDisplay="on"
        valueLabelFormat={(value) => (effort === undefined ? 'Slide to Rate' : value)}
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

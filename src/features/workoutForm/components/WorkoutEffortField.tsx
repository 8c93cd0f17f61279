import { useId } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { EffortIcon } from '../../../design/icons'
import { EffortSlider } from './EffortSlider'
import styles from './WorkoutEffortField.module.css'

interface WorkoutEffortFieldProps {
  /** Out of 10. */
  targetEffort: number | undefined
  isShown: boolean
  onChanged: (effort: number) => void
  onShow: (isShown: boolean) => void
}

/** How hard a planned workout is to feel, where the coach says so. */
export function WorkoutEffortField({ targetEffort, isShown, onChanged, onShow }: WorkoutEffortFieldProps) {
  const titleId = useId()
  if (!isShown)
    return (
      <HXButton
        type="text"
        label="Add Target Effort"
        leadingIcon={EffortIcon}
        height={40}
        onPressed={() => onShow(true)}
      />
    )
  return (
    <div className={styles.field}>
      <div className={styles.header}>
        <span id={titleId} className={styles.title}>
          Target Effort
        </span>
        <button type="button" className={styles.remove} onClick={() => onShow(false)}>
          Remove
        </button>
      </div>
      <p className={styles.hint}>Desired level of effort (out of 10)</p>
      <EffortSlider effort={targetEffort} onChanged={onChanged} labelledBy={titleId} />
    </div>
  )
}

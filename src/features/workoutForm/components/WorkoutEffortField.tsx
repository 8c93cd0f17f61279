/*
 * Switches between a button that adds a target effort and the slider that sets it. It holds no
 * state: `isShown` and the effort both belong to the parent.
 */
import { HXButton } from '../../../design/buttons/HXButton'
import { EffortIcon } from '../../../design/icons'
import { EffortSlider } from './EffortSlider'
import styles from './WorkoutEffortField.module.css'

interface WorkoutEffortFieldProps {
  /** Out of 10. */
  targetEffort: number | undefined
  isShown: boolean
  onChanged: (effort: number) => void
  /**
   * "Remove" calls this with false and doesn't call `onChanged`, so what becomes of an effort set
   * before is up to the parent.
   */
  onShow: (isShown: boolean) => void
}

/** How hard a planned workout is to feel, where the coach says so. */
export const WorkoutEffortField = (props: WorkoutEffortFieldProps) =>
  props.isShown ? (
    <EffortSlider
      title="Target Effort"
      hint="Desired level of effort (out of 10)"
      effort={props.targetEffort}
      onChanged={props.onChanged}
      action={
        <button type="button" className={styles.remove} onClick={() => props.onShow(false)}>
          Remove
        </button>
      }
    />
  ) : (
    <HXButton
      type="text"
      label="Add Target Effort"
      leadingIcon={EffortIcon}
      height={40}
      onPressed={() => props.onShow(true)}
    />
  )

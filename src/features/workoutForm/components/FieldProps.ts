import type { FieldSteps } from '../../../design/fields/fieldSteps'
import type { WorkoutForm } from '../workoutForm'

export type Change = (next: (before: WorkoutForm) => WorkoutForm) => void

/** The props of the form's fields. Each gets the whole form, since most fields follow others. */
export interface FieldProps {
  readonly form: WorkoutForm
  readonly change: Change
  /** For fields that open a sheet. */
  readonly steps: FieldSteps
}

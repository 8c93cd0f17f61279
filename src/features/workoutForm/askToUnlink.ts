import type { MouseEvent } from 'react'
import { showHXDialog } from '../../design/dialogs/HXDialog'
import { integrationTypes } from '../workouts/integrationType'
import type { WorkoutInfo } from '../workouts/workoutInfo'

/** Whether a press fell beside everything that can be pressed. Sheets of a field aren't part of the form. */
export const isBesideControls = ({ target, currentTarget }: MouseEvent<Element>): boolean =>
  target instanceof Element &&
  target !== currentTarget &&
  currentTarget.contains(target) &&
  !target.closest('a, button, input, label, select, textarea, .MuiSlider-root')

/** Asks whether a workout is to be changed although it counts for a service or a plan, and returns the link that ends. */
export async function askToUnlink(info: WorkoutInfo): Promise<Partial<WorkoutInfo> | undefined> {
  const { integrationType, workoutSpecId } = info
  if (!integrationType && workoutSpecId === undefined) return undefined
  const service = integrationType && integrationTypes[integrationType].value
  const isSure = await showHXDialog({
    title: service ? `Edit ${service} Workout?` : 'Edit Workout Assignment?',
    bodyText: `This workout will no longer be credited to ${service ?? 'the workout assignment'}. Are you sure you want to edit it?`,
    acceptText: 'Edit',
    denyText: 'Cancel',
  })
  if (!isSure) return undefined
  return service ? { integrationType: undefined } : { workoutSpecId: undefined }
}

/*
 * Shows the workout that a form is linked to, in place of typed fields. A planned workout is
 * looked up in the store by its id and loaded when absent; until then a loading state with a retry
 * stands here. Agreeing to edit on the tile clears both links through `onUnlink`.
 */
import { useEffect } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppDispatch, useAppSelector, useFailure } from '../../../store/hooks'
import type { WorkoutInfo } from '../../workouts/workoutInfo'
import { StartRecordCoachAssignment } from '../workoutFormOperations'
import { selectAssignment, selectLinkedSpec } from '../workoutFormSelectors'
import { WorkoutAssignmentTile } from './WorkoutAssignmentTile'

interface LinkedWorkoutProps {
  info: WorkoutInfo
  onUnlink: (links: Partial<WorkoutInfo>) => void
}

/** The plan that the workout counts for, or the import that it came with. */
export function LinkedWorkout({ info, onUnlink }: LinkedWorkoutProps) {
  const dispatch = useAppDispatch()
  const { workoutSpecId } = info
  const assignment = useAppSelector((state) => selectAssignment(state, info))
  const isMissing = useAppSelector(
    (state) => workoutSpecId !== undefined && selectLinkedSpec(state, info) === undefined,
  )
  // Hooks have to run on every render, so a form without a plan asks with the id 0.
  const failure = useFailure(StartRecordCoachAssignment.pendingId({ workoutSpecId: workoutSpecId ?? 0 }))

  const load = () => {
    if (workoutSpecId !== undefined) void dispatch(StartRecordCoachAssignment({ workoutSpecId }))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed load is repeated by hand
  useEffect(() => {
    // A failed load leaves `isMissing` true, so the effect doesn't run again and can't loop;
    // `onRetry` calls `load` instead.
    if (isMissing) load()
  }, [isMissing])

  if (isMissing)
    return <HXLoadingState failure={failure} onRetry={load} label="Loading the scheduled workout" />
  if (!assignment) return null
  return (
    <WorkoutAssignmentTile
      workout={assignment}
      onEdit={() => onUnlink({ workoutSpecId: undefined, integrationType: undefined })}
    />
  )
}

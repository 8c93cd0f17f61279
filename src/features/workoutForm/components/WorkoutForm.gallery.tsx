/*
 * Shows samples of the effort fields and the assignment tile without a store of form data. Both
 * effort fields share one value, so rating in one moves the other once it is shown.
 */
import { useState } from 'react'
import { Sample } from '../../../design/gallery/Sample'
import type { WorkoutSpec } from '../../workouts/workout'
import { EffortSlider } from './EffortSlider'
import { WorkoutAssignmentTile } from './WorkoutAssignmentTile'
import { WorkoutEffortField } from './WorkoutEffortField'

/**
 * Four times 500 m with a minute's rest. It has no `integrationType`, so the tile shows its texts
 * for a scheduled workout.
 */
const planned: WorkoutSpec = {
  id: 1,
  uid: 1,
  groupId: 1,
  isTest: false,
  activity: 'rowingMachine',
  workoutType: 'intervalsDistance',
  meters: 500,
  intervalCount: 4,
  restSeconds: 60,
  createdAt: 0,
  updatedAt: 0,
}

export default function WorkoutFormParts() {
  const [effort, setEffort] = useState<number>()
  // Starts false, so the sample opens with the button to add a target.
  const [hasTarget, setHasTarget] = useState(false)
  return (
    <>
      <Sample name="Effort; a thumb that scrolls past it changes nothing" width={360}>
        <EffortSlider title="Rate your Effort" effort={effort} onChanged={setEffort} />
        <WorkoutEffortField
          targetEffort={effort}
          isShown={hasTarget}
          onChanged={setEffort}
          onShow={setHasTarget}
        />
      </Sample>
      <Sample name="In place of the fields that a plan has filled in" width={360}>
        <WorkoutAssignmentTile workout={planned} onEdit={() => {}} />
      </Sample>
    </>
  )
}

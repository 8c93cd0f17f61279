/*
 * Shows the fields of the workout form and the activity icons as gallery samples. The first sample
 * is live: its fields share the state below, so a change of activity reaches the type and the
 * distance too. The second has fixed values and handlers that do nothing.
 */
import { useState } from 'react'
import { Sample } from '../../../design/gallery/Sample'
import { activities, type WorkoutActivity } from '../activity'
import type { ActivityType, WorkoutType } from '../workoutTypes'
import { HXDistanceField } from './HXDistanceField'
import { HXIntervalField } from './HXIntervalField'
import { WorkoutActivityDropdown } from './WorkoutActivityDropdown'
import { WorkoutActivityIcon } from './WorkoutActivityIcon'
import { WorkoutActivityTypeDropDown } from './WorkoutActivityTypeDropDown'
import { WorkoutTypeDropDown } from './WorkoutTypeDropDown'

/**
 * Every known activity, in the order of its declaration; it feeds both the dropdown and the row of
 * icons.
 */
const offered = Object.keys(activities) as WorkoutActivity[]
const nothing = () => {}

export default function WorkoutFields() {
  const [activity, setActivity] = useState<WorkoutActivity>('rowingMachine')
  const [type, setType] = useState<WorkoutType>('intervalsDistance')
  // Starts undefined, so the field asks for a stroke.
  const [stroke, setStroke] = useState<ActivityType>()
  const [count, setCount] = useState<number | undefined>(4)
  // Kept in meters while the unit follows the activity. Switching changes the text, not these 2000
  // meters.
  const [meters, setMeters] = useState<number | undefined>(2000)
  // The stroke field is given swimming whatever activity is chosen, so that it has strokes to
  // offer. The strength sample passes singleDistance, which the type field replaces with
  // singleTime for an activity without a distance.
  return (
    <>
      <Sample name="The metrics of a workout; its distance stays when its activity changes" width={360}>
        <WorkoutActivityDropdown activity={activity} offered={offered} onChanged={setActivity} />
        <WorkoutTypeDropDown activity={activity} type={type} onChanged={setType} />
        <HXIntervalField count={count} onChanged={setCount} />
        <HXDistanceField meters={meters} unit={activities[activity].defaultUnit} onChanged={setMeters} />
        <WorkoutActivityTypeDropDown activity="swimming" type={stroke} onChanged={setStroke} />
      </Sample>
      <Sample name="Strength has neither a distance nor types" width={360}>
        <WorkoutTypeDropDown activity="lifting" type="singleDistance" onChanged={nothing} />
        <WorkoutActivityTypeDropDown activity="lifting" type={undefined} onChanged={nothing} />
      </Sample>
      <Sample name="Activities">
        {offered.map((activity) => (
          <WorkoutActivityIcon key={activity} activity={activity} size={32} />
        ))}
      </Sample>
    </>
  )
}

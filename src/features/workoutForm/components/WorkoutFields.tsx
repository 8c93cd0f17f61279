/*
 * Maps the name of a form part to its field, so that a list from `formComponents` can be rendered
 * one by one. Values that stand alone are merged into `info` by `update`. Activity, workout type,
 * intervals, distance, time, pace and watts are tied to one another, so they go through the
 * functions in `measures` or through a field that gets the whole form.
 */
import { HXDateTimeField } from '../../../design/fields/HXDateTimeField'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { HXTimeField } from '../../../design/fields/HXTimeField'
import { LocationIcon } from '../../../design/icons'
import { now } from '../../../lib/now'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { activitiesFor } from '../../workouts/activity'
import { HXIntervalField } from '../../workouts/components/HXIntervalField'
import { WorkoutActivityDropdown } from '../../workouts/components/WorkoutActivityDropdown'
import { WorkoutActivityTypeDropDown } from '../../workouts/components/WorkoutActivityTypeDropDown'
import { WorkoutTypeDropDown } from '../../workouts/components/WorkoutTypeDropDown'
import type { WorkoutInfo } from '../../workouts/workoutInfo'
import type { WorkoutFormComponent } from '../formComponents'
import { pickTime, setActivity, setIntervalCount, setWorkoutType } from '../measures'
import { AthletesSelectionField } from './AthletesSelectionField'
import { DistanceField } from './DistanceField'
import { EffortSlider } from './EffortSlider'
import type { FieldProps } from './FieldProps'
import { LinkedWorkout } from './LinkedWorkout'
import { PaceField } from './PaceField'
import { StrokeRateField } from './StrokeRateField'
import { TitleField } from './TitleField'
import { VisibilitySelector } from './VisibilitySelector'
import { WattsField } from './WattsField'
import { WorkoutPhotos } from './WorkoutPhotos'

interface WorkoutFieldProps extends FieldProps {
  /**
   * Notes have no case in the switch below, so whoever renders the list has to handle them apart.
   */
  component: Exclude<WorkoutFormComponent, 'notes'>
}

/** One part of the form. */
export function WorkoutField({ component, ...field }: WorkoutFieldProps) {
  const { form, change, steps } = field
  const { info } = form
  // Merges into the form before, so two changes ahead of the next render both last. A key given as
  // undefined overwrites the old value, which is how unlinking and an emptied stroke rate work.
  const update = (changes: Partial<WorkoutInfo>) =>
    change((before) => ({ ...before, info: { ...before.info, ...changes } }))
  const sport = useAppSelector(selectGroupSport)
  switch (component) {
    case 'title':
      return <TitleField info={info} onChanged={(name) => update({ name })} />
    case 'mediaGallery':
      return <WorkoutPhotos images={info.images} change={change} />
    // Both parts render the same component, which tells plan from import by `info`.
    // `formComponents` lists at most one of them, as a plan's id rules out "integration".
    case 'integration':
    case 'specAssignment':
      return <LinkedWorkout info={info} onUnlink={update} />
    // Without a timestamp the present time is shown, but it isn't stored in the form until the
    // user changes it.
    case 'date':
      return (
        <HXDateTimeField
          {...steps}
          title="Date & Time"
          type="dateTime"
          value={info.timestamp ?? now()}
          onChanged={(timestamp) => update({ timestamp })}
        />
      )
    // The sport of the group decides which activities are offered. A new activity also affects
    // units, power and stroke rate, so it goes through `setActivity` and not `update`.
    case 'activity':
      return (
        <WorkoutActivityDropdown
          {...steps}
          activity={info.activity}
          offered={activitiesFor(sport)}
          onChanged={(activity) => change((before) => setActivity(before, activity))}
        />
      )
    case 'workoutType':
      return (
        <WorkoutTypeDropDown
          {...steps}
          activity={info.activity}
          type={info.workoutType}
          onChanged={(type) => change((before) => setWorkoutType(before, type))}
        />
      )
    case 'interval':
      return (
        <HXIntervalField
          count={info.intervalCount}
          onChanged={(count) => change((before) => setIntervalCount(before, count))}
        />
      )
    case 'distance':
      return <DistanceField {...field} />
    // Time is the working time in seconds, and an unset one shows as 0. `pickTime` brings distance
    // or pace in line with the new value.
    case 'time':
      return (
        <HXTimeField
          {...steps}
          workoutType={info.workoutType}
          value={info.workingSeconds ?? 0}
          onChanged={(seconds) => change((before) => pickTime(before, seconds))}
        />
      )
    case 'pace':
      return <PaceField {...field} />
    // Rest doesn't enter into the pace, so a plain update will do. Zero seconds is stored as
    // undefined, the same as no rest.
    case 'restTime':
      return (
        <HXTimeField
          {...steps}
          isRest
          workoutType={info.workoutType}
          value={info.restSeconds ?? 0}
          onChanged={(seconds) => update({ restSeconds: seconds || undefined })}
        />
      )
    case 'watts':
      return <WattsField {...field} />
    // The number is already parsed by the field; undefined means that it was emptied.
    case 'strokeRate':
      return (
        <StrokeRateField strokeRate={info.strokeRate} onChanged={(strokeRate) => update({ strokeRate })} />
      )
    case 'activityType':
      return (
        <WorkoutActivityTypeDropDown
          {...steps}
          activity={info.activity}
          type={info.activityType}
          onChanged={(activityType) => update({ activityType })}
        />
      )
    case 'effort':
      return (
        <EffortSlider
          title="Rate your Effort"
          effort={info.effort}
          onChanged={(effort) => update({ effort })}
        />
      )
    case 'location':
      return (
        <HXTextFieldTitled
          title="Location"
          hint="Add a location"
          prefixIcon={LocationIcon}
          autoCapitalize="words"
          value={info.location ?? ''}
          onChanged={(location) => update({ location })}
        />
      )
    case 'athletes':
      return <AthletesSelectionField {...field} />
    case 'visibility':
      return <VisibilitySelector {...field} />
  }
}

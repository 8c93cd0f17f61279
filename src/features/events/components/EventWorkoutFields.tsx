import { useState } from 'react'
import { fieldSteps } from '../../../design/fields/fieldSteps'
import { HXTimeField } from '../../../design/fields/HXTimeField'
import { useAppSelector } from '../../../store/hooks'
import type { WorkoutSpecInfo } from '../../calendar/calendarEntryInfo'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { WorkoutEffortField } from '../../workoutForm/components/WorkoutEffortField'
import { activities, activitiesFor } from '../../workouts/activity'
import { HXDistanceField } from '../../workouts/components/HXDistanceField'
import { HXIntervalField } from '../../workouts/components/HXIntervalField'
import { WorkoutActivityDropdown } from '../../workouts/components/WorkoutActivityDropdown'
import { WorkoutTypeDropDown } from '../../workouts/components/WorkoutTypeDropDown'
import { isInterval, isTime } from '../../workouts/workoutTypes'
import { setActivity, setType } from '../workoutPlan'
import styles from './EventWorkoutFields.module.css'

interface EventWorkoutFieldsProps {
  plan: WorkoutSpecInfo
  onChanged: (plan: WorkoutSpecInfo) => void
}

/** The workout that a team is to do: which sport, how far or how long, how often and how hard. */
export function EventWorkoutFields({ plan, onChanged }: EventWorkoutFieldsProps) {
  const { activity, workoutType, meters, workingSeconds, intervalCount, restSeconds, effort } = plan
  const sport = useAppSelector(selectGroupSport)
  const [hasEffort, setHasEffort] = useState(effort !== undefined)
  const change = (changes: Partial<WorkoutSpecInfo>) => onChanged({ ...plan, ...changes })
  const hasIntervals = isInterval(workoutType)
  return (
    <form className={styles.fields} noValidate onSubmit={(event) => event.preventDefault()}>
      <WorkoutActivityDropdown
        {...fieldSteps}
        activity={activity}
        offered={activitiesFor(sport)}
        onChanged={(next) => {
          const changed = setActivity(plan, next)
          setHasEffort(changed.effort !== undefined)
          onChanged(changed)
        }}
      />
      <WorkoutTypeDropDown
        {...fieldSteps}
        activity={activity}
        type={workoutType}
        onChanged={(type) => onChanged(setType(plan, type))}
      />
      <div className={styles.measure}>
        {hasIntervals && (
          <>
            <HXIntervalField count={intervalCount} onChanged={(count) => change({ intervalCount: count })} />
            <span className={styles.times}>x</span>
          </>
        )}
        <div className={styles.wide}>
          {isTime(workoutType) ? (
            <HXTimeField
              {...fieldSteps}
              workoutType={workoutType}
              value={workingSeconds ?? 0}
              onChanged={(seconds) => change({ workingSeconds: seconds })}
            />
          ) : (
            <HXDistanceField
              meters={meters}
              unit={activities[activity].defaultUnit}
              onChanged={(distance) => change({ meters: distance })}
            />
          )}
        </div>
      </div>
      {hasIntervals && (
        <HXTimeField
          {...fieldSteps}
          isRest
          workoutType={workoutType}
          value={restSeconds ?? 0}
          onChanged={(seconds) => change({ restSeconds: seconds })}
        />
      )}
      <WorkoutEffortField
        targetEffort={effort}
        isShown={hasEffort}
        onChanged={(value) => change({ effort: value })}
        onShow={(isShown) => {
          setHasEffort(isShown)
          if (!isShown) change({ effort: undefined })
        }}
      />
    </form>
  )
}

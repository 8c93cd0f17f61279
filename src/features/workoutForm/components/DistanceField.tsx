/*
 * Takes the distance as text, next to a choice among the units the activity allows. Both go
 * through change to typeDistance and setDistanceUnit, which work on the whole form rather than on
 * one value. Where the workout is defined by time, the distance may stay empty, as no validator is
 * set.
 */
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { distanceUnits, isLong } from '../../../lib/units'
import { activities } from '../../workouts/activity'
import { distanceFormatters } from '../../workouts/distanceFormatters'
import { isTime } from '../../workouts/workoutTypes'
import { setDistanceUnit, typeDistance } from '../measures'
import type { FieldProps } from './FieldProps'
import { UnitRow } from './UnitRow'

const titles = {
  singleDistance: 'Distance',
  singleTime: 'Distance',
  intervalsDistance: 'Interval Distance',
  intervalsTime: 'Working Distance',
}

/**
 * Commas are removed first, so 1,500 is read as 1500 and passes. Empty text and 0 both give 0, and
 * other text gives NaN; all of these are refused.
 */
const validate = (text: string) => (Number(text.replaceAll(',', '')) ? undefined : 'Please enter a distance')

/** How far the workout went, or one of its intervals. */
export function DistanceField({ form, change }: FieldProps) {
  const { activity, workoutType, inputUnit } = form.info
  // Long units take decimals, which changes both the hint and the on-screen keyboard.
  const hasFraction = isLong(inputUnit)
  return (
    <UnitRow
      label="Unit of distance"
      units={activities[activity].allowedUnits}
      labelOf={(unit) => distanceUnits[unit].label}
      unit={inputUnit}
      onChanged={(unit) => change((before) => setDistanceUnit(before, unit))}
    >
      <HXTextFieldTitled
        title={titles[workoutType]}
        hint={hasFraction ? '0.0' : '0'}
        inputMode={hasFraction ? 'decimal' : 'numeric'}
        autoComplete="off"
        inputFormatters={distanceFormatters(inputUnit)}
        validator={isTime(workoutType) ? undefined : validate}
        value={form.distance}
        onChanged={(text) => change((before) => typeDistance(before, text))}
      />
    </UnitRow>
  )
}

import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import {
  DecimalTextInputFormatter,
  digitsOnly,
  LimitRangeTextInputFormatter,
} from '../../../design/text/inputFormatters'
import { activities } from '../../workouts/activity'
import { distanceUnits } from '../../workouts/units'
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
const wholeNumbers = [digitsOnly, LimitRangeTextInputFormatter({ max: 999_999, thousandsSeparator: true })]
const decimals = [DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 2 })]

const validate = (text: string) => (Number(text.replaceAll(',', '')) ? undefined : 'Please enter a distance')

/** How far the workout went, or one of its intervals. */
export function DistanceField({ form, change }: FieldProps) {
  const { activity, workoutType, inputUnit } = form.info
  const isLong = inputUnit === 'kilometers' || inputUnit === 'miles'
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
        hint={isLong ? '0.0' : '0'}
        inputMode={isLong ? 'decimal' : 'numeric'}
        autoComplete="off"
        inputFormatters={isLong ? decimals : wholeNumbers}
        validator={isTime(workoutType) ? undefined : validate}
        value={form.distance}
        onChanged={(text) => change((before) => typeDistance(before, text))}
      />
    </UnitRow>
  )
}

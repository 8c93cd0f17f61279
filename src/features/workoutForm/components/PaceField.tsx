/*
 * Edits the pace in the unit that the activity allows. A speed is typed as text and goes through
 * `typePace`, while a time per split is picked in seconds and goes through `pickPace`. Both hand
 * `change` a function of the form before, as does a new unit.
 */
import { DurationField } from '../../../design/fields/DurationField'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { DecimalTextInputFormatter } from '../../../design/text/inputFormatters'
import { timeToSeconds } from '../../../lib/durations'
import { allowedPaces, withSuffix } from '../../workouts/pace'
import { pickPace, setPaceSplit, typePace } from '../measures'
import type { FieldProps } from './FieldProps'
import { UnitRow } from './UnitRow'

const speeds = ['kilometersPerHour', 'milesPerHour']
const decimals = [DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 2 })]

/** The time per split, picked on wheels, or a speed, which is typed. */
export function PaceField({ form, change, steps }: FieldProps) {
  const { activity, inputUnit, paceSplit } = form.info
  const offered = allowedPaces(activity, inputUnit)
  // A split that isn't offered gives way to the first that is; with nothing offered, the form's
  // own stays, so `split` is never undefined.
  const split = offered.includes(paceSplit) ? paceSplit : (offered[0] ?? paceSplit)
  return (
    <UnitRow
      label="Unit of pace"
      units={offered}
      labelOf={(each) => withSuffix('', each).trim()}
      unit={split}
      onChanged={(chosen) => change((before) => setPaceSplit(before, chosen))}
    >
      {speeds.includes(split) ? (
        <HXTextFieldTitled
          title="Pace"
          hint="0.0"
          inputMode="decimal"
          autoComplete="off"
          inputFormatters={decimals}
          value={form.pace}
          onChanged={(text) => change((before) => typePace(before, text))}
        />
      ) : (
        <DurationField
          {...steps}
          title="Pace"
          type="msd"
          value={timeToSeconds(form.pace)}
          onChanged={(seconds) => change((before) => pickPace(before, seconds))}
        />
      )}
    </UnitRow>
  )
}

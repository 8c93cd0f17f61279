/*
 * Edits the power as digits up to 2000, with a thousands separator. The text goes to `typeWatts`
 * along with the whole form, because power and pace follow from each other.
 */
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { digitsOnly, LimitRangeTextInputFormatter } from '../../../design/text/inputFormatters'
import { typeWatts } from '../measures'
import type { FieldProps } from './FieldProps'

const formatters = [digitsOnly, LimitRangeTextInputFormatter({ max: 2000, thousandsSeparator: true })]

export const WattsField = ({ form, change }: FieldProps) => (
  <HXTextFieldTitled
    title="Watts"
    hint="0 W"
    inputMode="numeric"
    autoComplete="off"
    inputFormatters={formatters}
    value={form.watts}
    onChanged={(text) => change((before) => typeWatts(before, text))}
  />
)

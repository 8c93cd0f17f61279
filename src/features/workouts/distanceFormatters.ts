import type { InputFormatter } from '../../design/fields/HXTextField'
import {
  DecimalTextInputFormatter,
  digitsOnly,
  LimitRangeTextInputFormatter,
} from '../../design/text/inputFormatters'
import { type DistanceUnit, isLong } from '../../lib/units'

const wholeNumbers = [digitsOnly, LimitRangeTextInputFormatter({ max: 999_999, thousandsSeparator: true })]

/** Takes a distance as its unit is written: 5.25 for miles, 2,000 for meters. `suffix` may stand behind it. */
export const distanceFormatters = (unit: DistanceUnit, suffix?: string): readonly InputFormatter[] =>
  isLong(unit)
    ? [DecimalTextInputFormatter({ maxIntegerDigits: 4, maxDecimals: 2, ...(suffix && { suffix }) })]
    : wholeNumbers

import { formatPhoneInput, isPlainPhoneInput } from '../../lib/phoneInput'
import type { InputFormatter } from './HXTextField'

/** Groups a number while it is typed: (555) 123-4567 */
export const PhoneFormatter: InputFormatter = (text) => formatPhoneInput(text)

/** Takes digits with a "+" in front and refuses everything else. */
export const PhoneNumberFilteringFormatter: InputFormatter = (text, previous) =>
  isPlainPhoneInput(text) ? text : previous

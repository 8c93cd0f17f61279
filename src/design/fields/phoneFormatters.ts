import { formatPhoneInput, plainPhoneInput } from '../../lib/phoneInput'
import type { InputFormatter } from './HXTextField'

/** Groups a number while it is typed: (555) 123-4567 */
export const PhoneFormatter: InputFormatter = (text) => formatPhoneInput(text)

/** Takes digits with a "+" in front, also out of a pasted +1 (555) 123-4567. */
export const PhoneNumberFilteringFormatter: InputFormatter = (text) => plainPhoneInput(text)

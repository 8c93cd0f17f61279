import { phoneNumberError } from '../../lib/phoneInput'
import type { HXTextFieldProps } from './HXTextField'
import { HXTextFieldTitled } from './HXTextFieldTitled'
import { PhoneFormatter } from './phoneFormatters'

interface HXPhoneFieldProps extends Omit<HXTextFieldProps, 'label'> {
  label: string
}

const formatters = [PhoneFormatter]

/** Takes a phone number and groups it while it is typed. */
export function HXPhoneField({ label, ...field }: HXPhoneFieldProps) {
  return (
    <HXTextFieldTitled
      title={label}
      type="tel"
      autoComplete="tel"
      inputFormatters={formatters}
      validator={phoneNumberError}
      {...field}
    />
  )
}

import { isValidEmail } from '../../lib/emails'
import { HXTextFieldTitled, type HXTextFieldTitledProps } from './HXTextFieldTitled'

interface HXEmailFieldProps extends Omit<HXTextFieldTitledProps, 'title'> {
  label: string
  /** Shows an address that can't be changed here. */
  locked?: boolean | undefined
}

/** Phone keyboards put a blank behind an address that they suggest. */
export const emailFormatters = [(text: string) => text.replace(/\s/g, '')]

/** Takes an e-mail address. */
export function HXEmailField({ label, locked = false, enabled = true, ...field }: HXEmailFieldProps) {
  return (
    <HXTextFieldTitled
      title={label}
      // Not `type="email"`: browsers know fewer addresses and rewrite some.
      inputMode="email"
      // What password managers go by; where nobody signs in, `email` suits better.
      autoComplete="username"
      autoCapitalize="none"
      spellCheck={false}
      validator={isValidEmail}
      inputFormatters={emailFormatters}
      {...field}
      enabled={enabled && !locked}
    />
  )
}

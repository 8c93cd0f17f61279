import type { Ref } from 'react'
import { emailFormatters } from '../../../design/fields/HXEmailField'
import { HXTextField } from '../../../design/fields/HXTextField'
import type { TextInput } from '../../../design/fields/useValidation'
import { CloseIcon, MailIcon } from '../../../design/icons'
import { isValidEmail } from '../../../lib/emails'

interface EmailFieldProps {
  value: string
  onChanged: (email: string) => void
  ref?: Ref<TextInput>
}

/** Takes an email, which a press on its cross removes. */
export const EmailField = ({ value, onChanged, ref }: EmailFieldProps) => (
  <HXTextField
    ref={ref}
    label="Email"
    value={value}
    onChanged={onChanged}
    validator={isValidEmail}
    inputFormatters={emailFormatters}
    inputMode="email"
    autoComplete="username"
    autoCapitalize="none"
    spellCheck={false}
    prefixIcon={MailIcon}
    suffixIcon={value ? CloseIcon : undefined}
    suffixLabel="Clear"
    onSuffixIconPressed={() => onChanged('')}
  />
)

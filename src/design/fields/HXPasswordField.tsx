import { useState } from 'react'
import { HideIcon, ShowIcon } from '../icons'
import type { HXTextFieldProps } from './HXTextField'
import { HXTextFieldTitled } from './HXTextFieldTitled'

interface HXPasswordFieldProps extends Omit<HXTextFieldProps, 'label' | 'autoComplete'> {
  label: string
  /** Tells password managers whether to fill one in or to offer a new one. */
  autoComplete: 'current-password' | 'new-password'
}

/** Takes a password, hidden until its eye is pressed. */
export function HXPasswordField({ label, ...field }: HXPasswordFieldProps) {
  const [obscured, setObscured] = useState(true)
  return (
    <HXTextFieldTitled
      title={label}
      autoCapitalize="none"
      spellCheck={false}
      {...field}
      type={obscured ? 'password' : 'text'}
      suffixIcon={obscured ? HideIcon : ShowIcon}
      suffixLabel={obscured ? 'Show password' : 'Hide password'}
      onSuffixIconPressed={() => setObscured(!obscured)}
    />
  )
}

/*
 * Shows a user's height, weight and sizes as text fields, with the T-shirt size as a menu among
 * them. When asked to, it puts the focus into the height.
 */
import { useEffect, useRef } from 'react'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import type { User } from '../../users/user'
import { MeasurementsSizesTShirtSizeField } from './dropdowns'
import { ProfileForm } from './ProfileForm'
import { useProfileForm } from './useProfileForm'

interface ProfileDetailsMeasurementsSizesProps {
  user: User
  /** Begins with the height. */
  autofocus: boolean
}

export function ProfileDetailsMeasurementsSizes({ user, autofocus }: ProfileDetailsMeasurementsSizesProps) {
  const field = useProfileForm(user)
  const height = useRef<HTMLInputElement>(null)
  // Effects run after refs are filled, so the input is there by now. Later renders with the same
  // `autofocus` don't take the focus again.
  useEffect(() => {
    if (autofocus) height.current?.focus()
  }, [autofocus])
  return (
    <ProfileForm>
      <HXTextFieldTitled {...field('height')} ref={height} />
      <HXTextFieldTitled {...field('weight')} />
      <MeasurementsSizesTShirtSizeField user={user} />
      <HXTextFieldTitled {...field('pantSize')} />
      <HXTextFieldTitled {...field('jlUniSize')} />
      <HXTextFieldTitled {...field('shoeSize')} />
    </ProfileForm>
  )
}

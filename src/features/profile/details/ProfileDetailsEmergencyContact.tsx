/*
 * Shows the name, phone and e-mail of an emergency contact as three text fields, which get their
 * props from one `useProfileForm` and share the form that handles Enter.
 */
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import type { User } from '../../users/user'
import { ProfileForm } from './ProfileForm'
import { useProfileForm } from './useProfileForm'

/** Whom to call when something has happened to somebody. */
export function ProfileDetailsEmergencyContact({ user }: { user: User }) {
  const field = useProfileForm(user)
  return (
    <ProfileForm>
      <HXTextFieldTitled {...field('emergencyContactName')} />
      <HXTextFieldTitled {...field('emergencyContactPhone')} />
      <HXTextFieldTitled {...field('emergencyContactEmail')} />
    </ProfileForm>
  )
}

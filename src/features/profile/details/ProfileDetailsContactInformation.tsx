import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import type { User } from '../../users/user'
import { ProfileForm } from './ProfileForm'
import { useProfileForm } from './useProfileForm'

/** How somebody is reached. Their e-mail address belongs to their account and is changed in the settings. */
export function ProfileDetailsContactInformation({ user }: { user: User }) {
  const field = useProfileForm(user)
  return (
    <ProfileForm>
      <HXTextFieldTitled {...field('phone')} />
      <HXTextFieldTitled title="Email" readOnly value={user.email ?? ''} />
      <HXTextFieldTitled {...field('address')} />
      <HXTextFieldTitled {...field('city')} />
      <HXTextFieldTitled {...field('stateProvince')} />
      <HXTextFieldTitled {...field('postalCode')} />
      <HXTextFieldTitled {...field('country')} />
    </ProfileForm>
  )
}

/*
 * Shows the picture with its picker above a form of personal fields. The picture goes its own way:
 * what comes back from choosing is set as an edit, and the edit is saved by an update of the
 * user's profile. The text fields go through `useProfileForm`, while role, squads, positions and
 * gender have components of their own that take the same user.
 */
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { useAppDispatch } from '../../../store/hooks'
import { quietly } from '../../../store/operation'
import { useEdit } from '../../../store/useEdit'
import { usePictureUpload } from '../../files/usePictureUpload'
import { saveToTheEnd } from '../../outbox/saveToTheEnd'
import { displayName, type User } from '../../users/user'
import { UpdateUserProfile } from '../../users/usersOperations'
import { PersonalInfoGenderField } from './dropdowns'
import { ProfileForm } from './ProfileForm'
import { ProfilePicturePicker } from './ProfilePicturePicker'
import { PersonalInfoPositionsField, PersonalInfoRoleField, PersonalInfoSquadsField } from './pickers'
import { useProfileForm } from './useProfileForm'

/** Who somebody is, and what they do in the team. */
export function ProfileDetailsPersonalInfoSection({ user }: { user: User }) {
  const dispatch = useAppDispatch()
  const field = useProfileForm(user)
  const upload = usePictureUpload('userProfilePicture')
  // `unwrap` turns a failed update into a rejection, which `saveToTheEnd` can then see. Without
  // it, the dispatch would resolve either way.
  const [image, setImage] = useEdit(user.image, (next) =>
    saveToTheEnd('The picture could not be saved', () =>
      dispatch(quietly(UpdateUserProfile({ uid: user.id, info: { image: next } }))).unwrap(),
    ),
  )

  async function changePicture() {
    const chosen = await upload.choose()
    // When choosing brings nothing back, no edit is made and the old picture stays.
    if (chosen) setImage(chosen)
  }

  return (
    <>
      <ProfilePicturePicker
        name={displayName(user)}
        image={image}
        isLoading={upload.isUploading}
        onTap={changePicture}
      />
      <ProfileForm>
        <HXTextFieldTitled {...field('firstName')} />
        <HXTextFieldTitled {...field('lastName')} />
        <PersonalInfoRoleField user={user} />
        <PersonalInfoSquadsField user={user} />
        <PersonalInfoPositionsField user={user} />
        <HXTextFieldTitled {...field('bio')} />
        <HXTextFieldTitled {...field('dateOfBirth')} />
        <PersonalInfoGenderField user={user} />
        <HXTextFieldTitled {...field('hometown')} />
        <HXTextFieldTitled {...field('highSchoolGraduationYear')} />
        <HXTextFieldTitled {...field('dietaryRestrictions')} />
      </ProfileForm>
    </>
  )
}

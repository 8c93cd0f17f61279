import { HXButton } from '../../../design/buttons/HXButton'
import { Form } from '../../../design/fields/Form'
import { HXTextFieldTitled } from '../../../design/fields/HXTextFieldTitled'
import { useAppDispatch, useAppSelector, useAppServices } from '../../../store/hooks'
import { UpdateRegistrationInfo } from '../../auth/authOperations'
import { selectCurrentUser } from '../../auth/authSelectors'
import { OnboardingFrame } from '../../auth/components/OnboardingFrame'
import { logOnboardingStepComplete } from '../../auth/onboardingAnalytics'
import { usePictureUpload } from '../../files/usePictureUpload'
import { AddProfilePicture } from '../../groups/components/AddProfilePicture'
import { displayName } from '../../users/user'
import type { StepProps } from '../flow'
import { keepProfileImage } from '../onboardingOperations'
import styles from './Steps.module.css'

/** Asks who somebody is. */
export function CreateProfileSection({ onNext, onBack }: StepProps) {
  const dispatch = useAppDispatch()
  const { analytics } = useAppServices()
  const info = useAppSelector(({ auth }) => auth.info)
  const user = useAppSelector(selectCurrentUser)
  const upload = usePictureUpload('userProfilePicture', { openFrontFace: true })
  const { firstName, lastName, bio = '' } = info
  const isNamed = firstName.trim() !== '' && lastName.trim() !== ''

  async function choosePicture() {
    const image = await upload.choose()
    if (image) void dispatch(keepProfileImage(image))
  }

  function goOn() {
    logOnboardingStepComplete(analytics, 'completeProfile', {
      has_profile_picture: String(Boolean(info.profileImage)),
      has_bio: String(bio !== ''),
    })
    dispatch(UpdateRegistrationInfo({ firstName: firstName.trim(), lastName: lastName.trim() }))
    onNext()
  }

  return (
    <Form onSubmit={goOn}>
      <OnboardingFrame
        title="Complete your profile 👋"
        subtitle="Show your team who you are."
        onBack={onBack}
        currentStep="completeProfile"
        bottom={<HXButton type="secondary" label="Continue" submits isEnabled={isNamed} />}
      >
        <div className={styles.fields}>
          <AddProfilePicture
            // The picture of whoever signed up with another account is taken over.
            imageUrl={info.profileImage ?? user?.image}
            name={displayName(info)}
            isLoading={upload.isUploading}
            onPressed={choosePicture}
          />
          <HXTextFieldTitled
            title="First Name"
            hint="Enter your first name"
            autoComplete="given-name"
            autoCapitalize="sentences"
            value={firstName}
            onChanged={(text) => dispatch(UpdateRegistrationInfo({ firstName: text }))}
          />
          <HXTextFieldTitled
            title="Last Name"
            hint="Enter your last name"
            autoComplete="family-name"
            autoCapitalize="sentences"
            value={lastName}
            onChanged={(text) => dispatch(UpdateRegistrationInfo({ lastName: text }))}
          />
          <HXTextFieldTitled
            title="What's your goal? (optional)"
            hint="What do you want to achieve with your team this year?"
            autoCapitalize="sentences"
            minLines={3}
            maxLines={3}
            enterKeyHint="done"
            onSubmitted={() => isNamed && goOn()}
            value={bio}
            onChanged={(text) => dispatch(UpdateRegistrationInfo({ bio: text }))}
          />
        </div>
      </OnboardingFrame>
    </Form>
  )
}

import { useEffect } from 'react'
import { HXButton } from '../../../design/buttons/HXButton'
import { Form } from '../../../design/fields/Form'
import { StepFrame } from '../../../design/views/StepFrame'
import { createTeamCode } from '../../../lib/teamCode'
import { useAppDispatch, useAppSelector, useAppServices } from '../../../store/hooks'
import { logOnboardingStepComplete, logOnboardingStepView } from '../../auth/onboardingAnalytics'
import type { PictureUpload } from '../../files/usePictureUpload'
import { AddProfilePicture } from '../../groups/components/AddProfilePicture'
import { GroupConfig } from '../../groups/components/GroupConfig'
import { UpdateGroupInfo } from '../../groups/groupsOperations'
import type { StepProps } from '../flow'

interface CreateGroupSectionProps extends StepProps {
  /** That of the team's picture. It goes on while somebody looks at an earlier step. */
  upload: PictureUpload
}

/** Asks for a new team's picture, name and sport. */
export function CreateGroupSection({ upload, onNext, onBack }: CreateGroupSectionProps) {
  const dispatch = useAppDispatch()
  const { analytics, settings } = useAppServices()
  const info = useAppSelector(({ groups }) => groups.info)

  // Told here and not by the frame, which would tell of going back too.
  useEffect(() => logOnboardingStepView(analytics, 'createTeam'), [analytics])

  async function choosePicture() {
    const picture = await upload.choose()
    if (picture) dispatch(UpdateGroupInfo({ picture }))
  }

  function goOn() {
    logOnboardingStepComplete(analytics, 'createTeam', {
      has_name: info.name ?? '',
      sport_type: info.sport ?? 'none',
      has_custom_picture: String(Boolean(info.picture)),
    })
    const { picture = settings.teamPicture, teamCode = createTeamCode() } = info
    dispatch(UpdateGroupInfo({ picture, teamCode }))
    onNext()
  }

  return (
    <Form onSubmit={goOn} isLoading={upload.isUploading}>
      <StepFrame
        title="Create your team 🏆"
        subtitle="Build a private and personalized space for your team"
        onBack={onBack}
        bottom={
          <HXButton
            type="primary"
            label="Create team"
            submits
            isLoading={upload.isUploading}
            isEnabled={Boolean(info.name?.trim() && info.sport)}
          />
        }
      >
        <GroupConfig
          info={info}
          onChanged={(edited) => dispatch(UpdateGroupInfo(edited))}
          picture={
            <AddProfilePicture
              isTeam
              imageUrl={info.picture}
              name=""
              isLoading={upload.isUploading}
              onPressed={choosePicture}
            />
          }
        />
      </StepFrame>
    </Form>
  )
}

import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { UploadingVeil } from '../../../design/avatars/UploadingVeil'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { AddPhotoIcon } from '../../../design/icons'
import styles from './AddProfilePicture.module.css'
import { GroupProfilePicture } from './GroupProfilePicture'

interface AddProfilePictureProps {
  imageUrl?: string | undefined
  /** Its initials stand in while there is no picture. */
  name: string
  isTeam?: boolean
  isLoading: boolean
  onPressed: () => void
}

const radius = 50

/** The picture of a person or a team, and the way to another one. */
export function AddProfilePicture(props: AddProfilePictureProps) {
  const { imageUrl, name, isTeam = false, isLoading, onPressed } = props
  return (
    <PlainButton
      className={styles.button}
      // A disabled button would lose the focus.
      aria-disabled={isLoading || undefined}
      onClick={isLoading ? undefined : onPressed}
    >
      <span className={styles.picture}>
        {isTeam ? (
          <GroupProfilePicture pictureUrl={imageUrl} teamName={name} radius={radius} isCircular />
        ) : (
          <ProfilePicture imageUrl={imageUrl} name={name} radius={radius} />
        )}
        {isLoading && <UploadingVeil radius={radius} />}
      </span>
      <span className={styles.label}>
        <AddPhotoIcon />
        {isTeam ? 'Add team picture' : 'Add profile photo'}
      </span>
    </PlainButton>
  )
}

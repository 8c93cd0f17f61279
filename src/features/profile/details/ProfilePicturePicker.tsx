/*
 * Draws a picture with a camera on it as one button, and veils it during an upload. A tap only
 * calls `onTap`; choosing and uploading are up to the parent, which reports back through
 * `isLoading`.
 */
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { UploadingVeil } from '../../../design/avatars/UploadingVeil'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { CameraIcon } from '../../../design/icons'
import styles from './ProfilePicturePicker.module.css'

interface ProfilePicturePickerProps {
  name: string
  image: string | undefined
  isLoading: boolean
  onTap: () => void
}

/**
 * Shared by the picture and the veil, so that the two stay the same size.
 */
const radius = 34

/** Somebody's picture, and the way to another one. */
export const ProfilePicturePicker = ({ name, image, isLoading, onTap }: ProfilePicturePickerProps) => (
  <PlainButton
    className={styles.picker}
    aria-label="Change picture"
    // A disabled button would lose the focus.
    aria-disabled={isLoading || undefined}
    onClick={isLoading ? undefined : onTap}
  >
    <ProfilePicture name={name} imageUrl={image} radius={radius} />
    <span className={styles.button}>
      <CameraIcon />
    </span>
    {isLoading && <UploadingVeil radius={radius} />}
  </PlainButton>
)

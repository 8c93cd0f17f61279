import { PlainButton } from '../buttons/PlainButton'
import styles from './ProfileButton.module.css'
import { ProfilePicture } from './ProfilePicture'

interface ProfileButtonProps {
  /** Of the signed-in user. */
  name: string
  imageUrl?: string | undefined
  onTap: () => void
}

/** The way to one's own profile, at the end of an app bar. */
export function ProfileButton({ name, imageUrl, onTap }: ProfileButtonProps) {
  return (
    <PlainButton className={styles.button} onClick={onTap}>
      <ProfilePicture name={name} imageUrl={imageUrl} />
      <span className={styles.label}>Your profile</span>
    </PlainButton>
  )
}

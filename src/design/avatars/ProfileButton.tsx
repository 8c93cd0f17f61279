import ButtonBase from '@mui/material/ButtonBase'
import styles from './ProfileButton.module.css'
import { ProfilePicture } from './ProfilePicture'

interface ProfileButtonProps {
  /** Of the signed-in user. */
  name: string
  imageUrl?: string | undefined
  onTap: () => void
  /** Where it leads, for screen readers. */
  label?: string
}

/** The way to one's own profile, at the end of an app bar. */
export function ProfileButton({ name, imageUrl, onTap, label = 'Your profile' }: ProfileButtonProps) {
  return (
    <ButtonBase className={styles.button} onClick={onTap}>
      <ProfilePicture name={name} imageUrl={imageUrl} />
      <span className={styles.label}>{label}</span>
    </ButtonBase>
  )
}

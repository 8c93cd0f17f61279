import { PlainButton } from '../buttons/PlainButton'
import type { HXTextStyle } from '../theme/tokens'
import { showToast } from '../toasts/toast'
import { ProfilePicture } from './ProfilePicture'
import styles from './UserTile.module.css'

interface UserTileProps {
  /** Absent for somebody the team no longer knows. */
  user?: { readonly name: string; readonly imageUrl?: string | undefined } | undefined
  /** Only teammates can be opened. */
  isTeammate?: boolean
  onTap?: () => void
  textStyle?: HXTextStyle
}

/** A person in a list: who liked, who is tagged, who is in the chat. */
export function UserTile({ user, isTeammate = true, onTap, textStyle = 'labelLarge' }: UserTileProps) {
  const name = user?.name ?? 'User Not in Team'
  const text = {
    font: `var(--hx-font-${textStyle})`,
    letterSpacing: `var(--hx-tracking-${textStyle})`,
  }
  const content = (
    <>
      <ProfilePicture name={name} imageUrl={user?.imageUrl} />
      <span className={styles.name} style={text}>
        {name}
      </span>
    </>
  )
  if (!user || (isTeammate && !onTap)) return <div className={styles.tile}>{content}</div>
  return (
    <PlainButton
      className={styles.tile}
      onClick={() => (isTeammate ? onTap?.() : showToast('This user is not on your team'))}
    >
      {content}
    </PlainButton>
  )
}

import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { PlainButton } from '../../../design/buttons/PlainButton'
import { TakeOutIcon } from '../../../design/icons'
import { MembershipRoleTag } from '../../groups/components/MembershipRoleTag'
import { displayName, type User } from '../../users/user'
import styles from './ChatMemberTile.module.css'

interface ChatMemberTileProps {
  user: User
  isCaptain: boolean
  /** Every other row has a tint. */
  isTinted: boolean
  onTap: () => void
  /** Only for those who can be taken out of the chat. */
  onRemove?: (() => void) | undefined
}

/** Somebody in a chat. */
export function ChatMemberTile({ user, isCaptain, isTinted, onTap, onRemove }: ChatMemberTileProps) {
  const name = displayName(user)
  return (
    <div className={`${styles.tile} ${isTinted ? styles.tinted : ''}`}>
      <PlainButton className={styles.person} onClick={onTap}>
        <ProfilePicture name={name} imageUrl={user.image} radius={16} />
        <span className={styles.name}>{name}</span>
        {isCaptain && <MembershipRoleTag membershipRole="captain" />}
      </PlainButton>
      {onRemove && (
        <IconButton aria-label={`Remove ${name}`} onClick={onRemove}>
          <TakeOutIcon />
        </IconButton>
      )}
    </div>
  )
}

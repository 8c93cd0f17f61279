import { useDraggable } from '@dnd-kit/core'
import { CloseIcon } from '../../../design/icons'
import { displayName, type User } from '../../users/user'
import { useBoard } from './board'
import styles from './UserLineItem.module.css'
import { UserTileWithListTile } from './UserTileWithListTile'

interface UserLineItemProps {
  user: User
  /** Sits in a line-up, and can be taken out of it. */
  isSeated?: boolean
}

/** An athlete who can be carried to another place. A tap opens their profile. */
export function UserLineItem({ user, isSeated }: UserLineItemProps) {
  const { availabilities, openProfile, removeAthlete, onPickUp } = useBoard()
  const carried = { athleteId: user.id }
  const { setNodeRef, listeners, attributes, isDragging } = useDraggable({
    id: `athlete-${user.id}`,
    data: carried,
  })
  return (
    <div ref={setNodeRef} className={isDragging ? styles.carried : styles.item} {...listeners}>
      <UserTileWithListTile
        user={user}
        availability={availabilities[user.id]}
        onTap={() => openProfile(user.id)}
        onKeyDown={(event) => onPickUp(event, carried)}
        describedBy={attributes['aria-describedby']}
        action={
          isSeated &&
          !isDragging && (
            <button
              type="button"
              className={styles.remove}
              aria-label={`Remove ${displayName(user)}`}
              onClick={() => removeAthlete(user.id)}
            >
              <CloseIcon />
            </button>
          )
        }
      />
    </div>
  )
}

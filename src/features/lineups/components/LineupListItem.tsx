import type { User } from '../../users/user'
import { useBoard } from './board'
import styles from './LineupListItem.module.css'
import { UserLineItem } from './UserLineItem'
import { UserTileWithListTile } from './UserTileWithListTile'

interface LineupListItemProps {
  lineupId: number
  /** From 0. */
  index: number
  /** "3", or "C" for the coxswain's. */
  label: string
  /** Nobody in an empty seat. */
  user: User | undefined
  /** Whether the athlete who is carried would take this seat, or come in above it. */
  highlight?: 'seat' | 'gap' | undefined
  /** A copy under the finger can't be taken apart. */
  isCopy?: boolean | undefined
}

/** A seat, with the athlete who has it. */
export function LineupListItem({ lineupId, index, label, user, highlight, isCopy }: LineupListItemProps) {
  const { addAthlete } = useBoard()
  return (
    <li className={`${styles.row} ${highlight ? styles[highlight] : ''}`}>
      <span className={styles.number} aria-hidden="true">
        {label}
      </span>
      <div className={styles.place}>
        {isCopy ? (
          <UserTileWithListTile user={user} />
        ) : user ? (
          <UserLineItem user={user} isSeated />
        ) : (
          <button
            type="button"
            className={styles.empty}
            aria-label={`Add athlete here, to seat ${label}`}
            onClick={() => addAthlete(lineupId, index)}
          >
            Add athlete here
          </button>
        )}
      </div>
    </li>
  )
}

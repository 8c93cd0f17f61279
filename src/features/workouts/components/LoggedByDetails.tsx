/*
 * Names the first athlete who completed a planned workout, followed by the number of others and
 * the share of the total. It shows nothing while nobody has completed it.
 */
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { counted } from '../../../lib/texts'
import { displayName, type User } from '../../users/user'
import styles from './LoggedByDetails.module.css'

interface LoggedByDetailsProps {
  /**
   * With a total of 0 the share is left out.
   */
  totalCount: number
  completedCount: number
  firstCompletedBy: User
}

/** Who logged a planned workout: Logged by Ann Lee & 2 others (3/12) */
export function LoggedByDetails({ totalCount, completedCount, firstCompletedBy }: LoggedByDetailsProps) {
  if (completedCount === 0) return null
  const name = displayName(firstCompletedBy)
  // The named athlete is part of the count: 3 completed means 2 others, and 1 means that no others
  // are mentioned.
  const others = completedCount - 1
  return (
    <p className={styles.row}>
      <ProfilePicture name={name} imageUrl={firstCompletedBy.image} radius={12} />
      <span className={styles.text}>
        Logged by {name}
        {others > 0 && ` & ${counted(others, 'other', 'others')}`}
      </span>
      {totalCount > 0 && `(${completedCount}/${totalCount})`}
    </p>
  )
}

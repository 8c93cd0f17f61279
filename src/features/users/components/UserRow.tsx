import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { displayName, type User } from '../user'
import styles from './UserRow.module.css'

interface UserRowProps {
  /** Absent for somebody who isn't known. */
  user: User | undefined
  /** Half the picture's side, in pixels. */
  radius?: number
}

/** A person in one line, whose name can be copied. */
export const UserRow = ({ user, radius = 16 }: UserRowProps) => (
  <div className={styles.row}>
    <ProfilePicture name={user ? displayName(user) : '?'} imageUrl={user?.image} radius={radius} />
    <span className={styles.name}>{user ? displayName(user) : 'User Not Found'}</span>
  </div>
)

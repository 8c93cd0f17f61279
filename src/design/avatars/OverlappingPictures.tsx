import { counted } from '../../lib/texts'
import styles from './OverlappingPictures.module.css'
import { ProfilePicture } from './ProfilePicture'

/** Whoever has a picture: a person or a team. */
interface Pictured {
  readonly id: number
  readonly name: string
  readonly imageUrl?: string | undefined
}

interface OverlappingPicturesProps {
  /** People, who come as circles. */
  users?: readonly Pictured[]
  /** The name of whoever looks, when they are among `users`. */
  currentUser?: string
  /** Teams, which come as rounded squares with their names. */
  groups?: readonly Pictured[]
}

function captionOf({ users = [], currentUser }: OverlappingPicturesProps): string {
  const count = users.length
  if (currentUser === undefined) return `${counted(count, 'teammate', 'teammates')} tagged`
  if (count === 1) return currentUser
  return `You and ${counted(count - 1, 'other', 'others')}`
}

/** Up to three pictures that overlap, how many more there are, and who they are. */
export function OverlappingPictures(props: OverlappingPicturesProps) {
  const { users, groups } = props
  const all = users ?? groups ?? []
  const shown = all.slice(0, 3)
  const more = all.length - shown.length
  const counterSize = more < 10 ? styles.few : more < 100 ? styles.dozens : styles.hundreds
  const slot = `${styles.slot} ${users ? styles.round : ''}`
  return (
    <div className={styles.row}>
      <div className={styles.pictures} aria-hidden="true">
        {shown.map(({ id, name, imageUrl }) => (
          <span key={id} className={slot}>
            <ProfilePicture name={name} imageUrl={imageUrl} radius={16} isCircle={!!users} />
          </span>
        ))}
        {more > 0 && (
          <span className={slot}>
            <span className={`${styles.counter} ${counterSize}`}>+{more}</span>
          </span>
        )}
      </div>
      {users && users.length > 0 && <span className={styles.people}>{captionOf(props)}</span>}
      {!users && groups && groups.length > 0 && (
        <span className={styles.teams}>{groups.map(({ name }) => name).join(', ')}</span>
      )}
    </div>
  )
}

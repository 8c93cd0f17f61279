/*
 * Draws the top of a profile: picture, name, role and squad, positions and bio. The user comes in
 * as a prop, while what belongs to the team is read from the store by the inner component under
 * the user's id. A missing picture loses its button, and a missing bio its whole section.
 */
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { useWindowSize } from '../../../design/windowSize'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { HeroPhotosViewRoute } from '../../files/filesRoutes'
import { AboutSection } from '../../groups/components/AboutSection'
import { SportPositionTag } from '../../groups/components/SportPositionTag'
import { groupSports } from '../../groups/group'
import type { SportPosition } from '../../groups/sportPosition'
import { membershipRoles } from '../../memberships/membership'
import { selectUserGroupDetails } from '../../memberships/membershipsSelectors'
import { displayName, type User } from '../../users/user'
import styles from './UserProfileHeader.module.css'

/** Who somebody is in the selected team. */
export function UserProfileHeader({ user }: { user: User }) {
  const navigate = useNavigation()
  const isWide = useWindowSize().isBiggerThanMedium
  const { image, bio } = user
  const name = displayName(user)
  // Made once and placed in either branch below: inside a button when there is an image to open,
  // and bare when there is none, so that nothing can be pressed without a picture to show.
  const picture = <ProfilePicture name={name} imageUrl={image} radius={54} />
  return (
    <header className={styles.header}>
      {image ? (
        <button
          type="button"
          className={styles.picture}
          aria-label={`Picture of ${name}`}
          onClick={() => void navigate.push(HeroPhotosViewRoute, { pictures: [image] })}
        >
          {picture}
        </button>
      ) : (
        picture
      )}
      <div className={styles.person}>
        {isWide && <h1 className={styles.name}>{name}</h1>}
        <UserGroupDetails user={user} />
      </div>
      {bio && (
        <div className={styles.about}>
          <AboutSection text={bio} />
        </div>
      )}
    </header>
  )
}

function UserGroupDetails({ user }: { user: User }) {
  const details = useAppSelector((state) => selectUserGroupDetails(state, user.id))
  const { groupRole, groupSport, currentSquadName } = details
  // Widened to the general type, so that `includes` below takes whatever position a user has.
  const offered: readonly SportPosition[] = groupSports[groupSport].positions
  // Positions that the sport of this team doesn't offer are left out, and the rest keep the user's
  // own order. When none remain, the list isn't drawn at all.
  const positions = user.positions.filter((position) => offered.includes(position))
  return (
    <>
      <p className={styles.role}>
        {[membershipRoles[groupRole].label, currentSquadName].filter(Boolean).join(' | ')}
      </p>
      {positions.length > 0 && (
        <ul className={styles.positions}>
          {positions.map((position) => (
            <li key={position}>
              <SportPositionTag position={position} />
            </li>
          ))}
        </ul>
      )}
    </>
  )
}

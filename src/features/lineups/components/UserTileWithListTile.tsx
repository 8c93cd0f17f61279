import type { KeyboardEventHandler, ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { useAppSelector } from '../../../store/hooks'
import type { Availability } from '../../calendar/availability'
import { SportPositionTag } from '../../groups/components/SportPositionTag'
import type { GroupSport } from '../../groups/group'
import { selectGroupSport } from '../../groups/groupsSelectors'
import type { SportPosition } from '../../groups/sportPosition'
import { displayName, heightText, type User } from '../../users/user'
import { SportPositionIcon } from './SportPositionIcon'
import styles from './UserTileWithListTile.module.css'

/** The positions that help to set a boat or a relay, in the order in which they are shown. */
const shownPositions: Readonly<Record<GroupSport, readonly SportPosition[]>> = {
  rowing: ['coxswain', 'port', 'starboard', 'sculling', 'bowSteer'],
  swimming: ['dive', 'im', 'fly', 'back', 'breast', 'free'],
  running: ['jumps', 'throws', 'hurdles', 'multi', 'distance', 'middleDistance', 'sprints'],
  other: [],
}

interface UserTileWithListTileProps {
  user: User | undefined
  /** Their RSVP to the practice that is being set. */
  availability?: Availability | undefined
  onTap?: (() => void) | undefined
  onKeyDown?: KeyboardEventHandler | undefined
  /** Says how it can be picked up. */
  describedBy?: string | undefined
  /** Stands at the end. */
  action?: ReactNode
}

/** An athlete on the board: framed green or red by their RSVP. */
export function UserTileWithListTile(props: UserTileWithListTileProps) {
  const { user, availability, onTap, onKeyDown, describedBy, action } = props
  const name = user ? displayName(user) : 'User Not Found'
  return (
    <div className={`${styles.tile} ${styles[availability?.type ?? 'toBeDetermined']}`}>
      <button
        type="button"
        className={styles.person}
        data-athlete={user?.id}
        aria-describedby={describedBy}
        onClick={onTap}
        onKeyDown={onKeyDown}
      >
        <ProfilePicture name={name} imageUrl={user?.image} radius={14} availability={availability?.type} />
        <span className={styles.texts}>
          <span className={styles.name}>{name}</span>
          {user && <Details user={user} reason={availability?.reasonUnavailable} />}
        </span>
      </button>
      {action}
    </div>
  )
}

function Details({ user, reason }: { user: User; reason: string | undefined }) {
  const sport = useAppSelector(selectGroupSport)
  const { showPositions, showHeights } = useAppSelector(({ lineups }) => lineups)
  const positions = showPositions
    ? shownPositions[sport].filter((position) => user.positions.includes(position))
    : []
  const hasMeasures = showHeights && (user.height || user.weight)
  if (positions.length === 0 && !reason && !hasMeasures) return null
  const Position = sport === 'rowing' ? SportPositionIcon : SportPositionTag
  return (
    <span className={styles.details}>
      {positions.map((position) => (
        <Position key={position} position={position} />
      ))}
      {reason && <span>"{reason}"</span>}
      {hasMeasures && <span>{measuresText(user)}</span>}
    </span>
  )
}

/** 5’11” 165lbs, with a dash for what isn't known. */
const measuresText = ({ height, weight }: User) => `${heightText(height)} ${weight ? `${weight}lbs` : '-'}`

import type { ReactNode } from 'react'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { IconButton } from '../../../design/buttons/IconButton'
import { AnnouncementIcon, MoreHorizontalIcon, PlayIcon } from '../../../design/icons'
import { formatDate } from '../../../lib/dateTexts'
import { startsWithVowel } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { displayName, isCoach, type User } from '../../users/user'
import { activities } from '../../workouts/activity'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { generateName, type Workout } from '../../workouts/workout'
import { isInterval } from '../../workouts/workoutTypes'
import type { AnnouncementType } from '../announcement'
import styles from './HXCardHeader.module.css'

interface HeaderActions {
  onProfileTap: () => void
  onWorkoutTap?: (() => void) | undefined
  /** Without it there is no menu. */
  onMoreTap?: (() => void) | undefined
}

interface HXCardHeaderProps extends HeaderActions {
  /** The author. */
  user: User
  time: number
  type: AnnouncementType
  workout?: Workout | undefined
}

/** Who posted or did what, and when. */
export function HXCardHeader({ user, time, type, workout, ...actions }: HXCardHeaderProps) {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const name = displayName(user)
  const isByCoach = isCoach(user, groupId)
  return (
    <CardHeaderFrame
      {...actions}
      name={isByCoach ? `${name}, coach` : name}
      picture={<ProfilePicture name={name} imageUrl={user.image} showCoachBanner={isByCoach} />}
      title={
        <>
          <strong>{type === 'workout' ? user.firstName : name}</strong>
          {workout && <WorkoutTitle workout={workout} />}
        </>
      }
      icon={<DetailIcon type={type} workout={workout} />}
      time={time}
      location={workout?.location}
    />
  )
}

function DetailIcon({ type, workout }: Pick<HXCardHeaderProps, 'type' | 'workout'>) {
  if (workout) return <WorkoutActivityIcon activity={workout.activity} size={16} />
  if (type === 'video') return <PlayIcon />
  return type === 'plain' ? <AnnouncementIcon /> : null
}

interface HXLinkedCardHeaderProps extends HeaderActions {
  author: User
  /** The others who took part. */
  others: readonly User[]
  workout: Workout
  /** Whether all did the same; otherwise the heading has no figures. */
  isSameForAll?: boolean
}

/** Who did a workout together, and when. */
export function HXLinkedCardHeader(props: HXLinkedCardHeaderProps) {
  const { author, others, workout, isSameForAll = true, ...actions } = props
  const name = displayName(author)
  const [other = author] = others
  return (
    <CardHeaderFrame
      {...actions}
      name={name}
      picture={
        <span className={styles.pictures}>
          <ProfilePicture name={displayName(other)} imageUrl={other.image} radius={12} />
          <span className={styles.front}>
            <ProfilePicture name={name} imageUrl={author.image} radius={12} />
          </span>
        </span>
      }
      title={
        <>
          <strong>{name}</strong>
          {others.length > 0 && (
            <>
              {' and '}
              <strong>{others.length === 1 ? displayName(other) : `${others.length} others`}</strong>
            </>
          )}
          {isSameForAll ? <WorkoutTitle workout={workout} /> : ` ${activities[workout.activity].verb}`}
        </>
      }
      icon={<WorkoutActivityIcon activity={workout.activity} size={16} />}
      time={workout.timestamp}
      location={workout.location}
    />
  )
}

/** … rowed for 2,000 m; … ran a 4x 500 m / 1:00r */
function WorkoutTitle({ workout }: { workout: Workout }) {
  const name = generateName(workout)
  const article = startsWithVowel(name) ? 'an' : 'a'
  return (
    <>
      {` ${activities[workout.activity].verb} ${isInterval(workout.workoutType) ? article : 'for'} `}
      <strong>{name}</strong>
    </>
  )
}

interface CardHeaderFrameProps extends HeaderActions {
  /** Whose profile the picture opens. */
  name: string
  picture: ReactNode
  title: ReactNode
  icon: ReactNode
  time: number
  location: string | undefined
}

function CardHeaderFrame(props: CardHeaderFrameProps) {
  const { name, picture, title, icon, time, location, onProfileTap, onWorkoutTap, onMoreTap } = props
  const date = useNow((now) => formatDate(time, now, { appendTime: true }))
  const text = (
    <>
      <span className={styles.title}>{title}</span>
      <span className={styles.details}>
        {icon}
        <span className={styles.time}>
          {date}
          {location && ` • ${location}`}
        </span>
      </span>
    </>
  )
  return (
    <div className={styles.header}>
      <button
        type="button"
        className={styles.picture}
        aria-label={`Profile of ${name}`}
        onClick={onProfileTap}
      >
        {picture}
      </button>
      {onWorkoutTap ? (
        <button type="button" className={styles.text} onClick={onWorkoutTap}>
          {text}
        </button>
      ) : (
        <div className={styles.text}>{text}</div>
      )}
      {onMoreTap && (
        <IconButton aria-label="More" className={styles.more} onClick={onMoreTap}>
          <MoreHorizontalIcon />
        </IconButton>
      )}
    </div>
  )
}

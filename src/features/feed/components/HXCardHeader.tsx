import IconButton from '@mui/material/IconButton'
import { ProfilePicture } from '../../../design/avatars/ProfilePicture'
import { AnnouncementIcon, MoreIcon, PlayIcon } from '../../../design/icons'
import { formatDate } from '../../../lib/dateTexts'
import { useAppSelector } from '../../../store/hooks'
import type { AnnouncementType } from '../../announcements/announcement'
import { displayName, isCoach, type User } from '../../users/user'
import { activities } from '../../workouts/activity'
import { WorkoutActivityIcon } from '../../workouts/components/WorkoutActivityIcon'
import { generateName, type Workout } from '../../workouts/workout'
import { isInterval } from '../../workouts/workoutTypes'
import styles from './HXCardHeader.module.css'

interface HXCardHeaderProps {
  /** The author. */
  user: User
  time: number
  type: AnnouncementType
  workout?: Workout | undefined
  onProfileTap: () => void
  onWorkoutTap?: (() => void) | undefined
  /** Without it there is no menu. */
  onMoreTap?: (() => void) | undefined
}

/** Who posted or did what, and when. */
export function HXCardHeader({ user, time, type, workout, ...actions }: HXCardHeaderProps) {
  const { onProfileTap, onWorkoutTap, onMoreTap } = actions
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const name = displayName(user)
  const text = (
    <>
      <span className={styles.title}>
        <strong>{type === 'workout' ? user.firstName : name}</strong>
        {workout && (
          <>
            {` ${activities[workout.activity].verb} ${isInterval(workout.workoutType) ? 'a' : 'for'} `}
            <strong>{generateName(workout)}</strong>
          </>
        )}
      </span>
      <span className={styles.details}>
        <DetailIcon type={type} workout={workout} />
        <span className={styles.time}>
          {formatDate(time, { appendTime: true })}
          {workout?.location && ` • ${workout.location}`}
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
        <ProfilePicture name={name} imageUrl={user.image} showCoachBanner={isCoach(user, groupId)} />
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
          <MoreIcon />
        </IconButton>
      )}
    </div>
  )
}

function DetailIcon({ type, workout }: Pick<HXCardHeaderProps, 'type' | 'workout'>) {
  if (workout) return <WorkoutActivityIcon activity={workout.activity} size={16} />
  if (type === 'video') return <PlayIcon />
  return type === 'plain' ? <AnnouncementIcon /> : null
}

import { PlainButton } from '../../../design/buttons/PlainButton'
import { CheckIcon, ForwardIcon } from '../../../design/icons'
import type { ChecklistItem, ChecklistItemType } from '../task'
import styles from './HXChecklistTile.module.css'

interface Texts {
  readonly title: string
  readonly subtitle: string
}

const texts: Readonly<
  Record<Exclude<ChecklistItemType, 'team'>, Texts & { readonly later?: Partial<Texts> }>
> = {
  addPractice: {
    title: 'Add your first practice',
    subtitle: 'Draft and organize your practice plans',
    later: { title: 'Add your next practice' },
  },
  logWorkout: {
    title: 'Log your first workout',
    subtitle: 'Track and share your training history',
    later: { title: 'Log your latest workout', subtitle: 'Keep your training log up to date' },
  },
  uploadVideo: {
    title: 'Upload your latest practice video',
    subtitle: 'Collect and view your team’s footage',
  },
  completeWellness: {
    title: 'Complete your wellness check-in',
    subtitle: 'Monitor your mood and sleep patterns',
  },
  inviteTeam: {
    title: 'Invite your team to Halvex',
    subtitle: 'Work better together, all in one place',
    later: { subtitle: 'Make sure no one is missing!' },
  },
}

interface HXChecklistTileProps {
  item: ChecklistItem
  isCoach: boolean
  isNewUser: boolean
  onTap?: (() => void) | undefined
}

/** A step of the checklist: ticked off, or open with what it is good for. */
export function HXChecklistTile({ item, isCoach, isNewUser, onTap }: HXChecklistTileProps) {
  const { type, isCompleted } = item
  const { title, subtitle } =
    type === 'team'
      ? { title: isCoach ? 'Create your team' : 'Join your team', subtitle: '' }
      : { ...texts[type], ...(!isNewUser && texts[type].later) }
  const row = (
    <>
      <span className={styles.mark}>{isCompleted && <CheckIcon />}</span>
      <span className={styles.texts}>
        <span className={styles.title}>{title}</span>
        {!isCompleted && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {isCompleted && <span className={styles.spoken}>, done</span>}
      {onTap && <ForwardIcon className={styles.arrow} />}
    </>
  )
  const className = `${styles.row} ${isCompleted ? styles.completed : ''}`
  return onTap ? (
    <PlainButton className={className} onClick={onTap}>
      {row}
    </PlainButton>
  ) : (
    <div className={className}>{row}</div>
  )
}

import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon, PersonalBestIcon } from '../../../design/icons'
import { AnimatedProgressIndicator } from '../../../design/views/AnimatedProgressIndicator'
import { day } from '../../../lib/spans'
import { useNow } from '../../../lib/useNow'
import { type ChecklistItem, type ChecklistItemType, isNewUser } from '../task'
import { HXChecklistTile } from './HXChecklistTile'
import styles from './HXOnboardingChecklist.module.css'

interface HXOnboardingChecklistProps {
  items: readonly ChecklistItem[]
  /** The page that each row opens while it isn't ticked off. */
  destinations: Readonly<Partial<Record<ChecklistItemType, () => void>>>
  isCoach: boolean
  firstName: string
  /** When the user was. */
  createdAt: number
  onDismiss: () => void
}

const twoDays = 2 * day

/** The steps to set the app up. The list can be closed once it is complete, or after two days. */
export function HXOnboardingChecklist(props: HXOnboardingChecklistProps) {
  const { items, destinations, isCoach, firstName, createdAt, onDismiss } = props
  const done = items.filter(({ isCompleted }) => isCompleted).length
  const isCompleted = done === items.length
  const isNew = isNewUser(createdAt)
  const isOld = useNow((now) => now - createdAt >= twoDays)
  const { title, subtitle } = isCompleted
    ? { title: `Nice work, ${firstName}!`, subtitle: 'You’re all set up for success with Halvex!' }
    : greeting(isNew, isCoach)
  return (
    <section className={`${styles.card} ${isCompleted ? styles.completed : ''}`} aria-label={title}>
      <header className={styles.header}>
        {isCompleted && (
          <span className={styles.award}>
            <PersonalBestIcon />
          </span>
        )}
        <div className={styles.texts}>
          <h2 className={styles.title}>{title}</h2>
          <p className={styles.subtitle}>{subtitle}</p>
        </div>
        {(isCompleted || isOld) && (
          <IconButton className={styles.close} aria-label="Close the checklist" onClick={onDismiss}>
            <CloseIcon />
          </IconButton>
        )}
      </header>
      <AnimatedProgressIndicator
        progress={done / items.length}
        isCompleted={isCompleted}
        label="Steps that are done"
      />
      <ul className={styles.rows}>
        {items.map((item) => (
          <li key={item.type}>
            <HXChecklistTile
              item={item}
              isCoach={isCoach}
              isNewUser={isNew}
              onTap={item.isCompleted ? undefined : destinations[item.type]}
            />
          </li>
        ))}
      </ul>
    </section>
  )
}

function greeting(isNew: boolean, isCoach: boolean) {
  if (!isNew) return { title: 'Jump back into Halvex!', subtitle: 'Unlock the full potential of Halvex!' }
  return isCoach
    ? { title: 'Set up your team!', subtitle: 'Complete these tasks to get your team started' }
    : { title: 'Get Started with Halvex!', subtitle: 'Complete these tasks to get started' }
}

import { CheckIcon } from '../../../design/icons'
import styles from './AnimatedCircleRows.module.css'

const parts = ['Workout feed', 'Training calendar', 'Group chats', 'Video library']

interface AnimatedCircleRowsProps {
  /** How many are there already. */
  readonly ticked: number
  readonly isBuilt: boolean
}

/** The parts of a team space, ticked off one after the other. */
export const AnimatedCircleRows = ({ ticked, isBuilt }: AnimatedCircleRowsProps) => (
  <div className={styles.rows}>
    <h1 className={`${styles.heading} ${isBuilt ? styles.built : ''}`}>
      {isBuilt ? 'Team space built!' : 'Building your team space...'}
    </h1>
    <ul>
      {parts.map((part, index) => {
        const isDone = index < ticked
        return (
          <li key={part} className={`${styles.row} ${isDone ? styles.built : ''}`}>
            <span className={styles.circle}>
              <CheckIcon />
            </span>
            {part}
            {isDone ? ' built' : '...'}
          </li>
        )
      })}
    </ul>
  </div>
)

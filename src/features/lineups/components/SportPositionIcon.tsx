import { type SportPosition, sportPositions } from '../../groups/sportPosition'
import styles from './SportPositionIcon.module.css'

/** An athlete's position, in one or two letters. */
export function SportPositionIcon({ position }: { position: SportPosition }) {
  const { label, letters, color } = sportPositions[position]
  return (
    <span className={styles.icon} style={{ backgroundColor: color }} role="img" aria-label={label}>
      {letters}
    </span>
  )
}

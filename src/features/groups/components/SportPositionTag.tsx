import { type SportPosition, sportPositions } from '../sportPosition'
import styles from './SportPositionTag.module.css'

interface SportPositionTagProps {
  position: SportPosition
  /** Narrower, for tables. */
  isDense?: boolean
}

/** An athlete's position, as a pill in its colour. */
export function SportPositionTag({ position, isDense }: SportPositionTagProps) {
  const { label, color } = sportPositions[position]
  return (
    <span className={isDense ? styles.dense : styles.tag} style={{ backgroundColor: color }}>
      {label}
    </span>
  )
}

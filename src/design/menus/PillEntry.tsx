import { CloseIcon } from '../icons'
import styles from './PillEntry.module.css'
import type { OverlayPillMenuEntry } from './pills'

interface PillEntryProps {
  entry: Omit<OverlayPillMenuEntry<unknown>, 'value'>
  showRemove?: boolean | undefined
}

/** One value as a coloured pill. */
export function PillEntry({ entry, showRemove }: PillEntryProps) {
  const { label, backgroundColor, textColor, iconColor } = entry
  return (
    <span className={styles.pill} style={{ backgroundColor, color: textColor }}>
      <span className={styles.label}>{label}</span>
      {showRemove && <CloseIcon className={styles.remove} style={{ color: iconColor }} />}
    </span>
  )
}

import { CloseIcon } from '../icons'
import styles from './PillEntryWidget.module.css'
import type { OverlayPillMenuEntry } from './pills'

interface PillEntryWidgetProps {
  entry: Omit<OverlayPillMenuEntry<unknown>, 'value'>
  showRemove?: boolean | undefined
}

/** One value as a coloured pill. */
export function PillEntryWidget({ entry, showRemove }: PillEntryWidgetProps) {
  const { label, backgroundColor, textColor, iconColor } = entry
  return (
    <span className={styles.pill} style={{ backgroundColor, color: textColor }}>
      <span className={styles.label}>{label}</span>
      {showRemove && <CloseIcon className={styles.remove} style={{ color: iconColor }} />}
    </span>
  )
}

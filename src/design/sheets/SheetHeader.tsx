import { IconButton } from '../buttons/IconButton'
import { CloseIcon } from '../icons'
import styles from './SheetHeader.module.css'

interface SheetHeaderProps {
  title: string
  onClose: () => void
  /** In pixels. */
  height?: 48 | 56
}

/** What stays on top of a tall sheet: its title in the middle, and a button that closes it. */
export const SheetHeader = ({ title, onClose, height = 56 }: SheetHeaderProps) => (
  <header className={styles.header} style={{ height }}>
    <h2 className={styles.title}>{title}</h2>
    <IconButton className={styles.close} aria-label="Close" onClick={onClose}>
      <CloseIcon />
    </IconButton>
  </header>
)

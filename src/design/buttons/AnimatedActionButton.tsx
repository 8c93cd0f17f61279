import Fab from '@mui/material/Fab'
import { AddIcon } from '../icons'
import styles from './AnimatedActionButton.module.css'

interface AnimatedActionButtonProps {
  /** Whether what it opens is open: the plus is then a cross. */
  open: boolean
  onPressed: () => void
  label: string
}

/** The round button whose plus turns into a cross. */
export function AnimatedActionButton({ open, onPressed, label }: AnimatedActionButtonProps) {
  return (
    <Fab onClick={onPressed} aria-label={label} aria-expanded={open}>
      <AddIcon className={open ? styles.cross : styles.plus} />
    </Fab>
  )
}

import Button from '@mui/material/Button'
import { IconButton } from '../buttons/IconButton'
import { CollapseIcon, ExpandIcon } from '../icons'
import styles from './KeyboardHeader.module.css'

interface KeyboardHeaderProps {
  title?: string | undefined
  /** Without one, that arrow is disabled. */
  onPrevious?: (() => void) | undefined
  onNext?: (() => void) | undefined
  onDone: () => void
}

/** The bar over an editor that stands where the keyboard would: to the field before, to the one after, "Done". */
export function KeyboardHeader({ title, onPrevious, onNext, onDone }: KeyboardHeaderProps) {
  return (
    <div className={styles.header}>
      <nav className={styles.arrows} aria-label="Fields">
        <IconButton
          className={styles.arrow}
          aria-label="Previous field"
          disabled={!onPrevious}
          onClick={onPrevious}
        >
          <CollapseIcon />
        </IconButton>
        <IconButton className={styles.arrow} aria-label="Next field" disabled={!onNext} onClick={onNext}>
          <ExpandIcon />
        </IconButton>
      </nav>
      {title && <h2 className={styles.title}>{title}</h2>}
      <div className={styles.end}>
        <Button className={styles.done} onClick={onDone}>
          Done
        </Button>
      </div>
    </div>
  )
}

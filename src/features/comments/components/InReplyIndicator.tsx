import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import styles from './InReplyIndicator.module.css'

interface InReplyIndicatorProps {
  /** The first name of whoever gets the reply. */
  name: string
  onClose: () => void
  isChat?: boolean | undefined
}

/** Stands above a field while a reply is written in it. */
export function InReplyIndicator({ name, onClose, isChat }: InReplyIndicatorProps) {
  return (
    <div className={isChat ? styles.inChat : styles.bar}>
      <span className={styles.text}>Replying to {name}</span>
      <IconButton aria-label="Don't reply" onClick={onClose} className={styles.close}>
        <CloseIcon />
      </IconButton>
    </div>
  )
}

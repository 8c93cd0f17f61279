import { HXButton } from '../../../design/buttons/HXButton'
import { ShareIcon } from '../../../design/icons'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { selectLastUpdated } from '../lineupsSelectors'
import styles from './LineupsHeader.module.css'

interface LineupsHeaderProps {
  isSharing: boolean
  /** Without it there is nothing to share, or the button stands elsewhere. */
  onShare?: (() => void) | undefined
  isCompact: boolean
}

/** Who changed the board last, and the way to show it to others. */
export function LineupsHeader({ isSharing, onShare, isCompact }: LineupsHeaderProps) {
  const today = useToday()
  const lastUpdated = useAppSelector((state) => selectLastUpdated(state, today))
  if (isCompact && !lastUpdated && !onShare) return null
  return (
    <div className={isCompact ? styles.compact : styles.header}>
      {!isCompact && <h2 className={styles.title}>Lineups Board</h2>}
      <p className={styles.updated}>{lastUpdated}</p>
      {onShare && (
        <HXButton
          type="tertiary"
          height={48}
          expand={false}
          label="Share to Chat"
          leadingIcon={ShareIcon}
          isLoading={isSharing}
          onPressed={onShare}
        />
      )}
    </div>
  )
}

import { IconButton } from '../../../design/buttons/IconButton'
import { BackIcon, ForwardIcon } from '../../../design/icons'
import styles from './PageNavigationButtons.module.css'

interface PageNavigationButtonsProps {
  /** Counted from 0. */
  currentPage: number
  totalPages: number
  isEnabled: boolean
  onChanged: (page: number) => void
}

/** Leafs through short pages. */
export function PageNavigationButtons(props: PageNavigationButtonsProps) {
  const { currentPage, totalPages, isEnabled, onChanged } = props
  return (
    <div className={styles.pages}>
      <IconButton
        size="small"
        aria-label="Previous page"
        disabled={!isEnabled || currentPage === 0}
        onClick={() => onChanged(currentPage - 1)}
      >
        <BackIcon />
      </IconButton>
      <span aria-live="polite">
        Page{' '}
        <strong>
          {currentPage + 1}/{totalPages}
        </strong>
      </span>
      <IconButton
        size="small"
        aria-label="Next page"
        disabled={!isEnabled || currentPage >= totalPages - 1}
        onClick={() => onChanged(currentPage + 1)}
      >
        <ForwardIcon />
      </IconButton>
    </div>
  )
}

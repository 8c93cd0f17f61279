import Button from '@mui/material/Button'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import styles from './BarButton.module.css'

interface BarButtonProps {
  label: string
  /** Shows progress in place of the label. */
  isLoading?: boolean
  isEnabled?: boolean
  /** Grey, although a press still says why. */
  isMuted?: boolean
  onPressed: () => void
}

/** The button in the bar that takes a form on. */
export function BarButton({ label, isLoading, isEnabled = true, isMuted, onPressed }: BarButtonProps) {
  if (isLoading)
    return (
      <span className={styles.progress}>
        <HXLoadingIndicator size={24} />
      </span>
    )
  return (
    <Button className={isMuted ? styles.muted : ''} disabled={!isEnabled} onClick={onPressed}>
      {label}
    </Button>
  )
}

import { showToast } from '../../../design/toasts/toast'
import { useAppServices } from '../../../store/hooks'
import styles from './recapTexts.module.css'

/** Leads to the profile of Halvex itself. */
export function InstagramHandle({ className = styles.link }: { className?: string | undefined }) {
  const { browser, settings } = useAppServices()
  const { instagram } = settings
  const open = () => {
    if (!browser.open(instagram)) showToast(`Could not launch ${instagram}`)
  }
  return (
    <button type="button" className={className} onClick={open}>
      @{new URL(instagram).pathname.replaceAll('/', '')}
    </button>
  )
}

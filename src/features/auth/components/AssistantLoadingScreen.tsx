import type { SvgIconComponent } from '@mui/icons-material'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { usePageTitle } from '../../../navigation'
import styles from './AssistantLoadingScreen.module.css'

interface AssistantLoadingScreenProps {
  title: string
  subtitle: string
  icon: SvgIconComponent
}

/** Fills the time while the gateway works something out. */
export function AssistantLoadingScreen({ title, subtitle, icon: Icon }: AssistantLoadingScreenProps) {
  usePageTitle(title)
  return (
    <main className={styles.screen}>
      <div className={styles.pulse}>
        <HXLoadingIndicator size={132} label={title} />
        <span className={styles.disc}>
          <Icon />
        </span>
      </div>
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.subtitle}>{subtitle}</p>
    </main>
  )
}

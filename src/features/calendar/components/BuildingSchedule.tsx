import { CalendarFilledIcon } from '../../../design/icons'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { usePageTitle } from '../../../navigation'
import styles from './BuildingSchedule.module.css'

const title = 'Creating Your Schedule'

/** Fills the time until the events are there that the assistant makes of a description. */
export function BuildingSchedule() {
  usePageTitle(title)
  return (
    <main className={styles.screen}>
      <div className={styles.pulse}>
        <HXLoadingIndicator size={132} label={title} />
        <span className={styles.disc}>
          <CalendarFilledIcon />
        </span>
      </div>
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.subtitle}>Working on your calendar—sit tight!</p>
    </main>
  )
}

import LinearProgress from '@mui/material/LinearProgress'
import { longMonthDay } from '../../../lib/dateTexts'
import { counted } from '../../../lib/texts'
import { useNow } from '../../../lib/useNow'
import type { Campaign } from '../campaign'
import { progressOf } from '../countdown'
import styles from './CampaignProgressBar.module.css'

/** How far the campaign under way has got. */
export function CampaignProgressBar({ campaign }: { campaign: Campaign }) {
  const percent = useNow((now) => Math.round(progressOf(campaign, now).fractionCompleted * 100))
  const weeksLeft = useNow((now) => progressOf(campaign, now).weeksLeft)
  return (
    <section className={styles.progress}>
      <p className={styles.period}>
        {longMonthDay(campaign.start)} - {longMonthDay(campaign.end)}
      </p>
      <LinearProgress
        className={styles.bar}
        variant="determinate"
        value={Math.min(100, percent)}
        aria-label={campaign.name}
      />
      <p className={styles.texts}>
        <span>{percent}% complete</span>
        <span>{counted(weeksLeft, 'week', 'weeks')} left</span>
      </p>
    </section>
  )
}

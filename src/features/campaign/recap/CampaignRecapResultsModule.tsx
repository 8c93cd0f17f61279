import LinearProgress from '@mui/material/LinearProgress'
import { HXButton } from '../../../design/buttons/HXButton'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import { inWeeks } from '../../../lib/dates'
import { longMonthDay } from '../../../lib/dateTexts'
import { counted } from '../../../lib/texts'
import { useToday } from '../../../lib/useNow'
import { useNavigation } from '../../../navigation'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { recapName } from '../campaign'
import { HideRecapModule } from '../campaignOperations'
import { CampaignRecapRoute } from '../campaignRoutes'
import { selectRecapModuleCampaign } from '../campaignSelectors'
import styles from './CampaignRecapResultsModule.module.css'

/** Leads to the recap of a campaign that has just ended, until it is closed. */
export function CampaignRecapResultsModule() {
  const dispatch = useAppDispatch()
  const navigate = useNavigation()
  const today = useToday()
  const campaign = useAppSelector((state) => selectRecapModuleCampaign(state, today))
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  if (!campaign || groupId === undefined) return null
  const name = recapName(campaign)
  return (
    <section className={styles.card} aria-label={name}>
      <header className={styles.header}>
        <div>
          <h2 className={styles.name}>{name}</h2>
          <p className={styles.period}>
            {longMonthDay(campaign.start)} - {longMonthDay(campaign.end)}
          </p>
        </div>
        <IconButton
          className={styles.close}
          edge="end"
          aria-label="Close"
          onClick={() => dispatch(HideRecapModule({ groupId }))}
        >
          <CloseIcon />
        </IconButton>
      </header>
      <LinearProgress className={styles.progress} variant="determinate" value={100} aria-hidden="true" />
      <p className={styles.facts}>
        <span>100% complete</span>
        <span>{counted(inWeeks(campaign.start, campaign.end), 'week', 'weeks')}</span>
      </p>
      <div className={styles.button}>
        <HXButton
          type="secondary"
          label="See Recap"
          height={40}
          onPressed={() => void navigate.push(CampaignRecapRoute)}
        />
      </div>
    </section>
  )
}

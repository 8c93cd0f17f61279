import { useEffect } from 'react'
import { HXButton } from '../../design/buttons/HXButton'
import { IconButton } from '../../design/buttons/IconButton'
import { CloseIcon } from '../../design/icons'
import { useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppSelector, useAppServices } from '../../store/hooks'
import { selectCurrentUser } from '../auth/authSelectors'
import styles from './CampaignBriefRecapPage.module.css'
import { nameWithEmoji, recapSeenBy } from './campaign'
import { CampaignRecapRoute } from './campaignRoutes'
import { selectCampaigns } from './campaignSelectors'
import { InstagramHandle } from './recap/InstagramHandle'

/** Thanks for taking part in the team's last campaign, and leads to its recap. */
export default function CampaignBriefRecapPage() {
  usePageTitle('Recap')
  const navigate = useNavigation()
  const { close } = usePage()
  const { flags } = useAppServices()
  const { previous } = useAppSelector(selectCampaigns)
  const user = useAppSelector(selectCurrentUser)
  const isGone = !previous
  useEffect(() => {
    if (isGone) close()
  }, [isGone, close])
  const seen = user && previous && recapSeenBy(user.id, previous)
  useEffect(() => {
    if (seen) flags.hide('showCampaignRecap', seen)
  }, [seen, flags])
  if (!previous) return null
  const name = nameWithEmoji(previous)
  return (
    <main className={styles.page}>
      <IconButton className={styles.close} aria-label="Close" onClick={() => close()}>
        <CloseIcon />
      </IconButton>
      <div className={styles.column}>
        {previous.image && <img className={styles.image} src={previous.image} alt="" />}
        <h1 className={styles.headline}>Cheers, {user?.firstName}!</h1>
        <p>
          Thanks for joining our {name} training challenge! We hope you and your team had a great time on
          Halvex.
        </p>
        <p>Before you get too far into the next season, check out your {name} summary report.</p>
        <p>
          Screenshot and share with us on Instagram <InstagramHandle className={styles.handle} /> for a chance
          to win some free merch!
        </p>
        <div className={styles.button}>
          <HXButton
            type="secondary"
            label="Let's go!"
            height={56}
            onPressed={() => void navigate.replace(CampaignRecapRoute)}
          />
        </div>
      </div>
    </main>
  )
}

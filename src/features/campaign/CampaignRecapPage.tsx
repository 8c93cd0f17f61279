import { useEffect, useRef, useState } from 'react'
import {
  LanguageIcon,
  PersonIcon,
  RosterFilledIcon,
  StarFilledIcon,
  TrophyFilledIcon,
} from '../../design/icons'
import { usePage, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import styles from './CampaignRecapPage.module.css'
import { selectCampaigns } from './campaignSelectors'
import { CampaignRecapGlobalRank } from './recap/CampaignRecapGlobalRank'
import { CampaignRecapShoutOuts } from './recap/CampaignRecapShoutOuts'
import { CampaignRecapTeamEngagement } from './recap/CampaignRecapTeamEngagement'
import { CampaignRecapWinners } from './recap/CampaignRecapWinners'
import { RecapFrame } from './recap/RecapFrame'
import { YourCampaignTraining } from './recap/YourCampaignTraining'

/** The story of the team's last campaign, a full screen at a time. */
export default function CampaignRecapPage() {
  usePageTitle('Recap')
  const { close } = usePage()
  const previous = useAppSelector((state) => selectCampaigns(state).previous)
  // Another campaign that ends meanwhile has its own recap.
  const [campaign] = useState(previous)
  const isGone = !previous
  useEffect(() => {
    if (isGone) close()
  }, [isGone, close])
  // The keys that scroll go where the focus is.
  const pager = useRef<HTMLElement>(null)
  useEffect(() => pager.current?.focus(), [])
  if (!campaign) return null
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also by keys
    <main ref={pager} className={styles.pager} tabIndex={0}>
      <RecapFrame title="Your team" icon={RosterFilledIcon} look="grey">
        <CampaignRecapTeamEngagement campaign={campaign} />
      </RecapFrame>
      <RecapFrame title="Winners" icon={TrophyFilledIcon} look="grey">
        <CampaignRecapWinners campaign={campaign} />
      </RecapFrame>
      <RecapFrame title="Your training" icon={PersonIcon} look="orange">
        <YourCampaignTraining campaign={campaign} />
      </RecapFrame>
      <RecapFrame title="Among all" icon={LanguageIcon} look="primary">
        <CampaignRecapGlobalRank campaign={campaign} />
      </RecapFrame>
      <RecapFrame title="Shoutouts" icon={StarFilledIcon} look="white" onClose={() => close()}>
        <CampaignRecapShoutOuts campaign={campaign} />
      </RecapFrame>
    </main>
  )
}

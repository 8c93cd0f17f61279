import { useState } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import type { Campaign } from '../campaign/campaign'
import { selectActiveCampaign, selectSquadsRanked } from '../campaign/campaignSelectors'
import { useSquadsLoaded } from '../campaign/useSquadsLoaded'
import { MyTrainingRoute } from './analyticsRoutes'
import { KnownCampaigns } from './components/KnownCampaigns'
import { SquadTraining } from './components/SquadTraining'
import styles from './TrainingPages.module.css'

/** The squads of the campaign under way, one after the other. */
export default function SquadsTrainingPage() {
  usePageTitle('Squads Training')
  const navigate = useNavigation()
  const campaign = useAppSelector(selectActiveCampaign)
  return (
    <Page width="840px">
      <HXAppBar title="Squads Training" centered onBack={navigate.back} />
      <KnownCampaigns>
        {campaign ? (
          <Squads campaign={campaign} />
        ) : (
          <div className={styles.middle}>
            <HXEmptyState message="Squads compete while a challenge is under way." />
          </div>
        )}
      </KnownCampaigns>
    </Page>
  )
}

function Squads({ campaign }: { campaign: Campaign }) {
  const navigate = useNavigation()
  const { id: campaignId } = campaign
  const squads = useAppSelector((state) => selectSquadsRanked(state, campaignId))
  const { failure, reload } = useSquadsLoaded(campaignId)
  const [index, setIndex] = useState(0)
  // A squad may have been deleted meanwhile.
  const last = (squads?.length ?? 0) - 1
  const current = Math.min(index, last)
  const standing = squads?.[current]
  if (standing)
    return (
      <SquadTraining
        campaign={campaign}
        standing={standing}
        hasPrevious={current > 0}
        hasNext={current < last}
        onStep={(step) => setIndex(Math.max(0, Math.min(last, current + step)))}
        onUserTap={(uid) => void navigate.push(MyTrainingRoute, { uid })}
      />
    )
  return (
    <div className={styles.middle}>
      {squads ? (
        <HXEmptyState message="Add squads to compete with your teammates!" />
      ) : (
        <HXLoadingState failure={failure} onRetry={reload} />
      )}
    </div>
  )
}

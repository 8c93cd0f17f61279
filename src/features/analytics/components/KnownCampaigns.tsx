import type { ReactNode } from 'react'
import { HXLoadingState } from '../../../design/views/HXLoadingState'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { GetActiveAndAdjacentCampaigns } from '../../campaign/campaignOperations'
import { areCampaignsLoaded } from '../../campaign/campaignSelectors'
import styles from '../TrainingPages.module.css'

/** Waits until it is known whether the selected team has a campaign, on which the content depends. */
export function KnownCampaigns({ children }: { children: ReactNode }) {
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup)
  const isKnown = useAppSelector(areCampaignsLoaded)
  const { failure, reload } = useLoaded(GetActiveAndAdjacentCampaigns, groupId !== undefined && { groupId })
  if (isKnown || groupId === undefined) return children
  return (
    <div className={styles.middle}>
      <HXLoadingState failure={failure} onRetry={reload} />
    </div>
  )
}

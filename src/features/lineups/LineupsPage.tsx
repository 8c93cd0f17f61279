import { HXAppBar } from '../../design/views/HXAppBar'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { useLeaveGuard, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector, usePending } from '../../store/hooks'
import { selectGroupId } from '../groups/groupsSelectors'
import { useFormTeam } from '../outbox/useFormTeam'
import { LoadingMembers } from '../users/components/LoadingMembers'
import { useMembers } from '../users/useMembers'
import { LineupsBoard } from './components/LineupsBoard'
import styles from './LineupsPage.module.css'
import { UpdateLineup } from './lineupsOperations'
import { selectLineups } from './lineupsSelectors'
import { useFollowedLineups } from './useFollowedLineups'

/** The board on which coaches and captains set the team's boats. */
export default function LineupsPage() {
  usePageTitle('Lineups Board')
  const navigate = useNavigation()
  useFormTeam()
  const groupId = useAppSelector(selectGroupId)
  const lineups = useAppSelector(selectLineups)
  // The board waits for all members: an athlete without a name would seem to have left their seat.
  const areMembersKnown = useMembers(groupId)
  const { failure, reload } = useFollowedLineups(groupId)
  // If it can't be saved, its name still stands there.
  const isNaming = usePending(UpdateLineup)
  useLeaveGuard(() => !isNaming, { hasChanges: false })

  return (
    <Page>
      <HXAppBar title="Lineups Board" onBack={navigate.back} />
      {lineups && areMembersKnown ? (
        <LineupsBoard groupId={groupId} lineups={lineups} />
      ) : (
        <div className={styles.middle}>
          {lineups ? (
            <LoadingMembers groupId={groupId} />
          ) : (
            <HXLoadingState failure={failure} onRetry={reload} />
          )}
        </div>
      )}
    </Page>
  )
}

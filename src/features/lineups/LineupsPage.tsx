import { HXAppBar } from '../../design/views/HXAppBar'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { Page } from '../../design/views/Page'
import { useLeaveGuard, useNavigation, useOnShow, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure, usePending } from '../../store/hooks'
import { selectGroupId } from '../groups/groupsSelectors'
import { LoadingMembers } from '../users/components/LoadingMembers'
import { useMembers } from '../users/useMembers'
import { LineupsBoard } from './components/LineupsBoard'
import styles from './LineupsPage.module.css'
import { CreateLineup, ListLineups, UpdateLineup } from './lineupsOperations'
import { selectLineups } from './lineupsSelectors'

/** The board on which coaches and captains set the team's boats. */
export default function LineupsPage() {
  usePageTitle('Lineups Board')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(selectGroupId)
  const lineups = useAppSelector(selectLineups)
  // Whose name is missing would seem to have left their seat.
  const areMembersKnown = useMembers(groupId)
  const failure = useFailure(ListLineups)
  // If it can't be saved, its name still stands there.
  const isNaming = usePending(CreateLineup, UpdateLineup)
  useLeaveGuard(() => !isNaming)
  const load = () => void dispatch(ListLineups({ groupId }))
  useOnShow(load, groupId)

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
            <HXLoadingState failure={failure} onRetry={load} />
          )}
        </div>
      )}
    </Page>
  )
}

import { useEffect } from 'react'
import { HXAppBar } from '../../design/views/HXAppBar'
import { HXFailedState } from '../../design/views/HXFailedState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { Page } from '../../design/views/Page'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { LineupsBoard } from './components/LineupsBoard'
import styles from './LineupsPage.module.css'
import { ListLineups } from './lineupsOperations'
import { selectLineups } from './lineupsSelectors'

/** The board on which coaches and captains set the team's boats. */
export default function LineupsPage() {
  usePageTitle('Lineups Board')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const groupId = useAppSelector(({ groups }) => groups.selectedGroup ?? 0)
  const lineups = useAppSelector(selectLineups)
  const failure = useFailure(ListLineups)
  const load = () => void dispatch(ListLineups({ groupId }))
  useEffect(() => void dispatch(ListLineups({ groupId })), [dispatch, groupId])

  return (
    <Page>
      <HXAppBar title="Lineups Board" onBack={navigate.back} />
      {lineups ? (
        <LineupsBoard groupId={groupId} lineups={lineups} />
      ) : (
        <div className={styles.middle}>
          {failure ? <HXFailedState message={failure.message} onRetry={load} /> : <HXLoadingIndicator />}
        </div>
      )}
    </Page>
  )
}

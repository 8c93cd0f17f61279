import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { useFormTeam } from '../outbox/useFormTeam'
import { selectSelectedGroup } from './groupsSelectors'
import { Roster } from './Roster'

/** The roster as a page of its own. */
export default function GroupDetailsPage() {
  usePageTitle('Roster')
  // Roles, squads and positions are changed here.
  useFormTeam()
  const navigate = useNavigation()
  const group = useAppSelector(selectSelectedGroup)
  return (
    <Page>
      <HXAppBar centered title={group?.name} onBack={navigate.back} />
      <Roster />
    </Page>
  )
}

import { HXAppBar } from '../../design/views/HXAppBar'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import styles from './GroupDetailsPage.module.css'
import { selectSelectedGroup } from './groupsSelectors'
import { Roster } from './Roster'

/** The roster as a page of its own. */
export default function GroupDetailsPage() {
  usePageTitle('Roster')
  const navigate = useNavigation()
  const group = useAppSelector(selectSelectedGroup)
  return (
    <div className={styles.page}>
      <HXAppBar centered title={group?.name} onBack={navigate.back} />
      <Roster />
    </div>
  )
}

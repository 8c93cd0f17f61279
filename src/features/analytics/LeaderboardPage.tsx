import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector } from '../../store/hooks'
import { refresh } from '../../store/useLoaded'
import { totalsOf } from '../summaries/summaries'
import { selectSummaries } from '../summaries/summariesSelectors'
import { MyTrainingRoute } from './analyticsRoutes'
import { Leaderboard } from './components/Leaderboard'
import { PeriodHeader } from './components/PeriodHeader'
import styles from './TrainingPages.module.css'
import { usePeriod } from './usePeriod'

/** Who of the team trained most in a period. */
export default function LeaderboardPage() {
  usePageTitle('Leaderboard')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const shown = usePeriod('last7Days')
  const { period, metric } = shown
  const summaries = useAppSelector((state) => selectSummaries(state, period))
  return (
    <Page width="840px">
      <HXAppBar title="Leaderboard" centered onBack={navigate.back} />
      <PullToRefresh label="Leaderboard" onRefresh={() => dispatch(refresh())}>
        <div className={styles.content}>
          <PeriodHeader shown={shown} totals={summaries && totalsOf(summaries)} />
          <Leaderboard
            period={period}
            metric={metric}
            onUserTap={(uid) => void navigate.push(MyTrainingRoute, { uid })}
          />
        </div>
      </PullToRefresh>
    </Page>
  )
}

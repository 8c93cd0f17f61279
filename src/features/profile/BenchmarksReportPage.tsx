import Tab from '@mui/material/Tab'
import Tabs from '@mui/material/Tabs'
import { useState } from 'react'
import { AdaptivePageDialog } from '../../design/dialogs/AdaptivePageDialog'
import { HXOverlayButton } from '../../design/overlays/HXOverlayButton'
import { HXAppBar } from '../../design/views/HXAppBar'
import { useWindowSize } from '../../design/windowSize'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppSelector } from '../../store/hooks'
import { WorkoutRoute } from '../feed/feedRoutes'
import { selectGroupSport } from '../groups/groupsSelectors'
import { benchmarkTitles, profileDashboardComponents } from '../users/profileComponents'
import { selectUser } from '../users/usersSelectors'
import type { Workout } from '../workouts/workout'
import styles from './BenchmarksReportPage.module.css'
import { BenchmarksTile } from './components/BenchmarksTile'
import { BenchmarkWorkoutsTable } from './components/BenchmarkWorkoutsTable'
import type { BenchmarksReportRoute } from './profileRoutes'

type BenchmarkReportTab = 'user' | 'team'

/** An athlete's best results in the standard tests, beside those of their team. */
export default function BenchmarksReportPage({ userId }: ArgsOf<typeof BenchmarksReportRoute>) {
  const navigate = useNavigation()
  const isWide = useWindowSize().isBiggerThanMedium
  const title = benchmarkTitles[useAppSelector(selectGroupSport)]
  usePageTitle(title)
  const isOwn = useAppSelector(({ auth }) => auth.userId === userId)
  const firstName = useAppSelector((state) => selectUser(state, userId)?.firstName)
  const [tab, setTab] = useState<BenchmarkReportTab>('user')

  const openWorkout = ({ id: workoutId, workoutSpecId }: Workout) =>
    void navigate.push(WorkoutRoute, {
      workoutId,
      workoutSpecId,
      ...(tab === 'team' && { initialTab: 'team' }),
    })
  const explanation = <HXOverlayButton title={title} text={profileDashboardComponents.benchmarks.infoText} />
  return (
    <AdaptivePageDialog
      title={title}
      onClose={navigate.back}
      appBar={
        <HXAppBar
          title={title}
          centered
          onBack={navigate.back}
          actions={<div className={styles.about}>{explanation}</div>}
        />
      }
    >
      <div className={styles.chart}>
        {isWide && <div className={styles.explanation}>{explanation}</div>}
        <BenchmarksTile userId={userId} />
      </div>
      <Tabs
        className={styles.tabs}
        variant="fullWidth"
        value={tab}
        onChange={(_, next: BenchmarkReportTab) => setTab(next)}
      >
        <Tab value="user" label={isOwn ? 'My PRs' : firstName ? `${firstName}'s PRs` : 'PRs'} />
        <Tab value="team" label="Team Averages" />
      </Tabs>
      <div className={styles.table}>
        <BenchmarkWorkoutsTable userId={userId} isPersonal={tab === 'user'} onWorkoutTap={openWorkout} />
      </div>
    </AdaptivePageDialog>
  )
}

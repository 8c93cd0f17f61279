import { type ComponentType, Suspense } from 'react'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { HXSection } from '../../../design/views/HXSection'
import { useWindowSize } from '../../../design/windowSize'
import { late } from '../../../lib/late'
import { useAppSelector } from '../../../store/hooks'
import { LeaderboardTile } from '../../analytics/components/LeaderboardTile'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { DailyCheckInTile } from '../../journal/components/DailyCheckInTile'
import { ReadinessTile } from '../../journal/components/ReadinessTile'
import {
  benchmarkTitles,
  type ProfileDashboardComponent,
  profileDashboardComponents,
  trainingPoints,
} from '../../users/profileComponents'
import { BenchmarksTile } from './BenchmarksTile'
import styles from './DashboardPart.module.css'
import { AccountabilityTile, MeasurementsTile } from './FiguresTiles'

type Framed = Exclude<ProfileDashboardComponent, 'coachNotes'>

interface BodyProps {
  /** Whose data it shows. */
  userId: number
  /** Opens somebody of a leaderboard. */
  onUserTap?: ((uid: number) => void) | undefined
  /** Shows what training has earned in place of how long it took. */
  showPoints?: boolean | undefined
}

/** The content of each part. Charts come when they are needed. */
const bodies: Readonly<Record<Framed, ComponentType<BodyProps>>> = {
  dailyCheckIn: DailyCheckInTile,
  readiness: ReadinessTile,
  trainingVolume: late(() => import('../../analytics/components/TrainingVolumeTile')),
  engagement: late(() => import('../../engagements/components/UserEngagementsChart')),
  benchmarks: BenchmarksTile,
  accountability: AccountabilityTile,
  measurements: MeasurementsTile,
  leaderboard: LeaderboardTile,
  squadLeaderboard: late(() => import('../../analytics/components/SquadsTrainingTile')),
}

interface DashboardPartProps extends BodyProps {
  component: Framed
  /** Opens more of the same. */
  onTap?: (() => void) | undefined
}

/** A titled part of somebody's dashboard. */
export function DashboardPart(props: DashboardPartProps) {
  const { component, userId, onTap, onUserTap, showPoints } = props
  const sport = useAppSelector(selectGroupSport)
  const isWide = useWindowSize().isBiggerThanMedium
  const showsPoints = component === 'trainingVolume' && showPoints
  const { title, infoText } = showsPoints ? trainingPoints : profileDashboardComponents[component]
  const shortTitles: Partial<Record<Framed, string>> = {
    benchmarks: benchmarkTitles[sport],
    ...(!isWide && { accountability: 'Accountability' }),
  }
  const Body = bodies[component]
  return (
    <HXSection
      title={shortTitles[component] ?? title}
      explanation={infoText}
      onTap={onTap}
      alignLeft={component === 'accountability'}
    >
      <Suspense
        fallback={
          <div className={`${styles.loading} ${styles[component] ?? ''}`}>
            <HXLoadingIndicator />
          </div>
        }
      >
        <Body userId={userId} onUserTap={onUserTap} showPoints={showPoints} />
      </Suspense>
    </HXSection>
  )
}

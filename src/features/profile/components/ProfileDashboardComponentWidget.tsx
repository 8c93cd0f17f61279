import { type ComponentType, lazy, Suspense } from 'react'
import { HxComponent } from '../../../design/overlays/HxComponent'
import { HXLoadingIndicator } from '../../../design/views/HXLoadingIndicator'
import { useWindowSize } from '../../../design/windowSize'
import { useAppSelector } from '../../../store/hooks'
import { selectGroupSport } from '../../groups/groupsSelectors'
import { DailyCheckInTile } from '../../journal/components/DailyCheckInTile'
import { ReadinessTile } from '../../journal/components/ReadinessTile'
import {
  benchmarkTitles,
  type ProfileDashboardComponent,
  profileDashboardComponents,
} from '../profileComponents'
import { BenchmarksTile } from './BenchmarksTile'
import { AccountabilityTile, MeasurementsTile } from './FiguresTiles'
import styles from './ProfileDashboardComponentWidget.module.css'

type Framed = Exclude<ProfileDashboardComponent, 'coachNotes'>

/** What each part shows. Charts come when they are needed. */
const bodies: Partial<Record<Framed, ComponentType<{ userId: number }>>> = {
  dailyCheckIn: DailyCheckInTile,
  readiness: ReadinessTile,
  engagement: lazy(() => import('../../engagements/components/UserEngagementsChart')),
  benchmarks: BenchmarksTile,
  accountability: AccountabilityTile,
  measurements: MeasurementsTile,
}

interface ProfileDashboardComponentWidgetProps {
  component: Framed
  /** Whose data it shows. */
  userId: number
  /** Opens more of the same. */
  onTap?: (() => void) | undefined
}

/** A titled part of somebody's dashboard. */
export function ProfileDashboardComponentWidget(props: ProfileDashboardComponentWidgetProps) {
  const { component, userId, onTap } = props
  const sport = useAppSelector(selectGroupSport)
  const isWide = useWindowSize().isBiggerThanMedium
  const { title, infoText } = profileDashboardComponents[component]
  const shortTitles: Partial<Record<Framed, string>> = {
    benchmarks: benchmarkTitles[sport],
    ...(!isWide && { accountability: 'Accountability' }),
  }
  const Body = bodies[component]
  if (!Body) return null
  return (
    <HxComponent
      title={shortTitles[component] ?? title}
      explanation={infoText}
      onTap={onTap}
      alignLeft={component === 'accountability'}
    >
      <Suspense
        fallback={
          <div className={styles.loading}>
            <HXLoadingIndicator />
          </div>
        }
      >
        <Body userId={userId} />
      </Suspense>
    </HxComponent>
  )
}

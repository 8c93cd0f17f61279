import { useEffect, useRef } from 'react'
import { useWindowSize } from '../../../design/windowSize'
import { useNavigation } from '../../../navigation'
import { useAppSelector } from '../../../store/hooks'
import { MyTrainingRoute } from '../../analytics/analyticsRoutes'
import { JournalResultsRoute } from '../../journal/journalRoutes'
import { selectRole } from '../../memberships/membershipsSelectors'
import { CoachNotes } from '../../notes/CoachNotes'
import { getByRole, type ProfileDashboardComponent, profileValues } from '../../users/profileComponents'
import { BenchmarksReportRoute, ProfileRoute } from '../profileRoutes'
import { DashboardPart } from './DashboardPart'
import styles from './ProfileTabs.module.css'

interface ProfileDashboardTabProps {
  userId: number
  /** Opens the measurements among the details. */
  onOpenMeasurements: () => void
  scrollToNotes?: boolean | undefined
}

/** A member's notes, charts and figures at a glance. */
export function ProfileDashboardTab({ userId, onOpenMeasurements, scrollToNotes }: ProfileDashboardTabProps) {
  const navigate = useNavigation()
  const isCurrentUser = useAppSelector(({ auth }) => auth.userId === userId)
  const role = useAppSelector(selectRole)
  const hasTwoColumns = useWindowSize().isBiggerThanExpanded
  const notes = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (scrollToNotes) notes.current?.scrollIntoView({ behavior: 'instant' })
  }, [scrollToNotes])

  const taps: Partial<Record<ProfileDashboardComponent, () => void>> = {
    dailyCheckIn: () => void navigate.push(JournalResultsRoute, { uid: userId }),
    trainingVolume: () => void navigate.push(MyTrainingRoute, { uid: userId }),
    benchmarks: () => void navigate.push(BenchmarksReportRoute, { userId }),
    measurements: isCurrentUser ? onOpenMeasurements : undefined,
  }
  const parts = (isCurrentUser ? profileValues : getByRole(role)).map((component) =>
    component === 'coachNotes' ? (
      <div key={component} ref={notes} className={styles.notes}>
        <CoachNotes
          userId={userId}
          onUserTap={({ id }) => void navigate.push(ProfileRoute, { userId: id })}
        />
      </div>
    ) : (
      <DashboardPart key={component} component={component} userId={userId} onTap={taps[component]} />
    ),
  )
  if (!hasTwoColumns) return <div className={styles.column}>{parts}</div>
  return (
    <div className={styles.columns}>
      <div className={styles.column}>{parts.filter((_, index) => index % 2 === 0)}</div>
      <div className={styles.column}>{parts.filter((_, index) => index % 2 === 1)}</div>
    </div>
  )
}

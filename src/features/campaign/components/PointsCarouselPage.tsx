import type { SvgIconComponent } from '@mui/icons-material'
import Skeleton from '@mui/material/Skeleton'
import { CheckCircleFilledIcon, LikedIcon, WorkoutIcon } from '../../../design/icons'
import { HXColors, HXPalette } from '../../../design/theme/tokens'
import { HXBadge } from '../../../design/views/HXBadge'
import { formatGrouped } from '../../../lib/numbers'
import { counted } from '../../../lib/texts'
import { useToday } from '../../../lib/useNow'
import { useAppSelector } from '../../../store/hooks'
import { useLoaded } from '../../../store/useLoaded'
import { totalsOf, weekOf } from '../../summaries/summaries'
import { GetSummaries } from '../../summaries/summariesOperations'
import { selectSummaries } from '../../summaries/summariesSelectors'
import { type PointsSummary, totalPoints } from '../campaign'
import { GetUserPoints } from '../campaignOperations'
import { selectUserPoints } from '../campaignSelectors'
import styles from './PointsCarouselPage.module.css'

interface PointsType {
  readonly label: string
  readonly field: keyof PointsSummary
  readonly Icon: SvgIconComponent
  readonly color: string
}

/** Where points come from. */
const pointsTypes: readonly PointsType[] = [
  { label: 'Workouts', field: 'workoutPoints', Icon: WorkoutIcon, color: HXColors.iconPrimary },
  { label: 'Check-in', field: 'checkinPoints', Icon: CheckCircleFilledIcon, color: HXPalette.green.main },
  { label: 'Social', field: 'socialPoints', Icon: LikedIcon, color: HXPalette.red.main },
]

const unknown = <Skeleton width={56} />

/** What the signed-in user has earned, in all and this week. */
export function PointsCarouselPage({ campaignId, uid }: { campaignId: number; uid: number }) {
  const points = useAppSelector((state) => selectUserPoints(state, campaignId, uid))
  const week = weekOf(uid, campaignId, useToday())
  const training = useAppSelector((state) => selectSummaries(state, week))
  const { failure } = useLoaded(GetSummaries, week)
  useLoaded(GetUserPoints, { campaignId, uid })
  return (
    <div className={styles.page}>
      <h3 className={styles.title}>Overview</h3>
      <div className={styles.total}>
        <p>
          <strong className={styles.sum}>{points ? formatGrouped(totalPoints(points)) : unknown}</strong>
          <span className={styles.caption}>Total Points</span>
        </p>
        {training ? (
          <HXBadge>+{formatGrouped(totalsOf(training).points)} this week</HXBadge>
        ) : (
          !failure && <Skeleton variant="rounded" width={96} height={20} />
        )}
      </div>
      <ul className={styles.tiles}>
        {pointsTypes.map(({ label, field, Icon, color }) => (
          <li key={field} className={styles.tile}>
            <Icon style={{ color }} />
            <strong className={styles.points}>
              {points ? counted(points[field], 'pt', 'pts') : unknown}
            </strong>
            <span className={styles.caption}>{label}</span>
          </li>
        ))}
      </ul>
    </div>
  )
}

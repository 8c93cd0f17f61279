import Skeleton from '@mui/material/Skeleton'
import fire from '../../design/pictures/fire.svg'
import { counted } from '../../lib/texts'
import { usePending } from '../../store/hooks'
import { CreateJournalResponse } from '../journal/journalsOperations'
import { CreateWorkout, DeleteWorkout, UpdateWorkout } from '../workouts/workoutsOperations'
import { DailyStreakList } from './components/DailyStreakList'
import { StreakGuideButton } from './components/StreakGuideButton'
import { OverallStreaks } from './OverallStreaks'
import styles from './StreaksCarousel.module.css'
import { isPerfectWeek } from './streak'

/** The signed-in user's streaks, as a page of the campaign's carousel. */
export function StreaksCarousel() {
  // A workout or check-in that is being saved may change the streaks.
  const isLoading = usePending(CreateWorkout, UpdateWorkout, DeleteWorkout, CreateJournalResponse)
  return (
    <div className={styles.page}>
      <header className={styles.header}>
        <h3 className={styles.title}>Your Activity</h3>
        <StreakGuideButton />
      </header>
      <OverallStreaks startOnMonday>
        {(streaks) => {
          if (isLoading) return <Placeholders />
          const { currentCount, maxCount, streaksToDisplay } = streaks
          return (
            <>
              <p className={styles.current}>
                {currentCount > 1 && <img className={styles.fire} src={fire} alt="" />}
                <strong className={styles.count}>{currentCount}</strong>
                Current Streak
              </p>
              <DailyStreakList days={streaksToDisplay} isPerfectWeek={isPerfectWeek(streaks)} />
              <p className={styles.best}>Best: {counted(maxCount, 'day', 'days')}</p>
            </>
          )
        }}
      </OverallStreaks>
    </div>
  )
}

const Placeholders = () => (
  <>
    <p className={styles.current}>
      <Skeleton width={48} height={64} />
      Current Streak
    </p>
    <Skeleton variant="rounded" height={48} width="100%" />
    <Skeleton width={96} />
  </>
)

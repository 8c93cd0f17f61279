import fire from '../../design/pictures/fire.svg'
import { DailyStreakList } from './components/DailyStreakList'
import { StreakGuideButton } from './components/StreakGuideButton'
import { OverallStreaks } from './OverallStreaks'
import styles from './StreaksFeedDisplay.module.css'
import { isPerfectWeek, type StreaksViewModel } from './streak'

/** The signed-in user's streak and this week, as a card. */
export const StreaksFeedDisplay = () => (
  <section className={styles.card} aria-label="Your streak">
    <OverallStreaks startOnMonday>
      {(streaks) => (
        <>
          <StreakCountDisplay count={streaks.currentCount} />
          <StreakBreakdownDisplay {...streaks} />
        </>
      )}
    </OverallStreaks>
  </section>
)

const StreakCountDisplay = ({ count }: { count: number }) => (
  <div className={styles.streak}>
    <h2 className={styles.title}>Streak</h2>
    <p className={styles.count}>
      <img className={count === 0 ? styles.noFire : styles.fire} src={fire} alt="" />
      {count}
    </p>
    <p className={styles.unit}>{count === 1 ? 'day' : 'days'}</p>
  </div>
)

function StreakBreakdownDisplay(streaks: StreaksViewModel) {
  const isPerfect = isPerfectWeek(streaks)
  const title = isPerfect ? "That's a perfect week!" : 'This week'
  return (
    <div className={styles.week}>
      <header className={styles.header}>
        <h3 className={styles.title}>{streaks.currentCount === 0 ? 'Start your streak today!' : title}</h3>
        <StreakGuideButton />
      </header>
      <DailyStreakList days={streaks.streaksToDisplay} isPerfectWeek={isPerfect} />
    </div>
  )
}

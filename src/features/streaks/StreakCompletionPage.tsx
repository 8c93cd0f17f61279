import { Page, PageBody } from '../../design/views/Page'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { Celebration } from './Celebration'
import { AnimatedDailyStreakList } from './components/AnimatedDailyStreakList'
import { JournalStreakCounter } from './components/JournalStreakCounter'
import { StreakQuote } from './components/StreakQuote'
import { StreaksButtonPair } from './components/StreaksButtonPair'
import { OverallStreaks } from './OverallStreaks'
import styles from './StreakCompletionPage.module.css'
import type { StreakCompletionRoute } from './streaksRoutes'
import { useStreakGuide } from './useStreakGuide'

/** Celebrates the current streak: the days, their number and a word about it come in one after another. */
export default function StreakCompletionPage({ onContinue }: ArgsOf<typeof StreakCompletionRoute>) {
  usePageTitle('Your Streak')
  const navigate = useNavigation()
  const openGuide = useStreakGuide()
  return (
    <Page width="480px">
      <PageBody className={styles.column}>
        <OverallStreaks startOnMonday={false}>
          {(streaks) => (
            <>
              <Celebration />
              <div className={styles.counter}>
                <JournalStreakCounter count={streaks.currentCount} />
              </div>
              <AnimatedDailyStreakList {...streaks} />
              <div className={styles.quote}>
                <StreakQuote count={streaks.currentCount} />
              </div>
            </>
          )}
        </OverallStreaks>
      </PageBody>
      <footer className={styles.buttons}>
        <StreaksButtonPair
          primaryText="Continue"
          onPrimaryTap={onContinue ?? (() => void navigate.toFirstPage())}
          secondaryText="What counts?"
          onSecondaryTap={openGuide}
        />
      </footer>
    </Page>
  )
}

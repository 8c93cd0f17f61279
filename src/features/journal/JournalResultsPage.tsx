import { useCallback, useMemo, useState } from 'react'
import { HXBackButton } from '../../design/buttons/HXBackButton'
import { HXAppBar } from '../../design/views/HXAppBar'
import { Page } from '../../design/views/Page'
import { PullToRefresh } from '../../design/views/PullToRefresh'
import { useWindowSize } from '../../design/windowSize'
import { fromCalendarDate, toCalendarDate } from '../../lib/dates'
import { type ArgsOf, useNavigation, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useAppStore } from '../../store/hooks'
import { refresh, useLoaded } from '../../store/useLoaded'
import { selectCurrentUser } from '../auth/authSelectors'
import { reaches } from '../memberships/membership'
import { selectRole } from '../memberships/membershipsSelectors'
import { ProfileRoute } from '../profile/profileRoutes'
import { TimeSeriesSelector } from '../timeSeries/components/TimeSeriesSelector'
import { useTimeSeries } from '../timeSeries/useTimeSeries'
import { CheckInsResponsesTable } from './components/CheckInsResponsesTable'
import { JournalTile } from './components/JournalTile'
import { JournalUserSelectorField } from './components/JournalUserSelectorField'
import { WellnessChartTile } from './components/WellnessChartTile'
import WellnessLineChart from './components/WellnessLineChart'
import { WellnessPieChart } from './components/WellnessPieChart'
import styles from './JournalResultsPage.module.css'
import { findQuestion } from './journal'
import type { JournalResultsRoute } from './journalRoutes'
import { ListUnansweredQuestions } from './journalsOperations'
import { useCheckIns, usePeriodShown } from './useCheckIns'

/** How somebody, or the whole team, felt and slept over a period. */
export default function JournalResultsPage({ uid }: ArgsOf<typeof JournalResultsRoute>) {
  usePageTitle('Check-Ins')
  const navigate = useNavigation()
  const dispatch = useAppDispatch()
  const { getState } = useAppStore()
  const isWide = useWindowSize().isBiggerThanMedium
  const isCoach = useAppSelector((state) => reaches(selectRole(state), 'coach'))
  const questions = useAppSelector(({ journal }) => journal.questions)
  const [userId, setUserId] = useState(
    () => uid ?? (reaches(selectRole(getState()), 'coach') ? undefined : getState().auth.userId),
  )
  const time = useTimeSeries('last30Days')
  const { timeSeries, timeRange } = time

  const shown = { timeRange, userId }
  usePeriodShown(timeRange)
  const { responses, failure } = useCheckIns({ range: timeRange, userId })
  const since = useAppSelector((state) => selectCurrentUser(state)?.createdAt) ?? timeRange.end
  // Other members may have checked in before the user had an account.
  const startDate = useMemo(() => {
    const days = new Set(responses.map(({ date }) => date)).add(toCalendarDate(since))
    const [first = ''] = [...days].sort()
    return fromCalendarDate(first)
  }, [responses, since])

  useLoaded(ListUnansweredQuestions)

  const openUser = useCallback((userId: number) => void navigate.push(ProfileRoute, { userId }), [navigate])
  return (
    <Page isGrey={isWide}>
      {!isWide && <HXAppBar title="Check-Ins" centered onBack={navigate.back} />}
      <PullToRefresh label="Check-Ins" onRefresh={() => dispatch(refresh())}>
        <div className={styles.content}>
          {isWide ? (
            <>
              <HXBackButton onPressed={navigate.back} />
              <header className={styles.header}>
                <h1 className={styles.title}>Check-In</h1>
                <p className={styles.hint}>
                  {isCoach ? 'How is the team trending?' : 'How are your check-ins trending?'}
                </p>
              </header>
            </>
          ) : (
            <JournalTile />
          )}
          <div className={isCoach ? styles.teamFields : styles.fields}>
            <TimeSeriesSelector {...time} />
            <JournalUserSelectorField userId={userId} mayChoose={isCoach} onChanged={setUserId} />
          </div>
          <WellnessChartTile title="Mood/Sleep Trend" subtitle="Mood vs. Sleep Over Time">
            <WellnessLineChart {...shown} startDate={startDate} timeSeries={timeSeries} />
          </WellnessChartTile>
          {!failure && (
            <>
              <div className={styles.pies}>
                {(['mood', 'sleep'] as const).map((type) => {
                  const question = findQuestion(questions, type)
                  return (
                    question && (
                      <WellnessChartTile
                        key={type}
                        title={type === 'mood' ? 'Mood' : 'Sleep'}
                        subtitle={question.question}
                      >
                        <WellnessPieChart {...shown} question={question} palette={type} />
                      </WellnessChartTile>
                    )
                  )
                })}
              </div>
              <div className={styles.table}>
                <CheckInsResponsesTable {...shown} onUserTap={openUser} />
              </div>
            </>
          )}
        </div>
      </PullToRefresh>
    </Page>
  )
}

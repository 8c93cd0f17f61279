import IconButton from '@mui/material/IconButton'
import { useCallback, useEffect, useMemo, useState } from 'react'
import { CloseIcon } from '../../design/icons'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppDispatch, useAppSelector, useFailure } from '../../store/hooks'
import { selectCurrentUser } from '../auth/authSelectors'
import { StreakCompletionCheckRoute } from '../streaks/streaksRoutes'
import { JournalQuestionChoice } from './components/JournalQuestionChoice'
import { JournalQuestionsCarouselCompleted } from './components/JournalQuestionsCarouselCompleted'
import { QuestionPages } from './components/QuestionPages'
import { QuestionsNavigator } from './components/QuestionsNavigator'
import styles from './JournalPopupPage.module.css'
import { checkInPages, type JournalQuestion, mergedWinId } from './journal'
import { JournalPopupRoute } from './journalRoutes'
import {
  ListJournalQuestions,
  ListRecentJournalResponses,
  ListUnansweredQuestions,
} from './journalsOperations'
import { type CheckIn, useCheckIn } from './useCheckIn'

/** The daily check-in: a question a page, answered with one press each. */
export default function JournalPopupPage() {
  usePageTitle('Daily Check-In')
  const { close } = usePage(JournalPopupRoute)
  const { isLoaded, load } = useTodaysCheckIn()
  const failure = useFailure(ListJournalQuestions, ListRecentJournalResponses)
  return (
    <main className={styles.page}>
      <header className={styles.bar}>
        <IconButton aria-label="Close" onClick={() => close()}>
          <CloseIcon />
        </IconButton>
      </header>
      {isLoaded ? (
        <Questions />
      ) : (
        <div className={styles.middle}>
          <HXLoadingState failure={failure} onRetry={load} />
        </div>
      )}
    </main>
  )
}

/** Loads the questions, and what has been answered today already. */
function useTodaysCheckIn() {
  const dispatch = useAppDispatch()
  const [isLoaded, setLoaded] = useState(false)
  const load = useCallback(async () => {
    const results = await Promise.all([
      dispatch(ListJournalQuestions()),
      dispatch(ListRecentJournalResponses()),
    ])
    setLoaded(results.every(({ meta }) => meta.requestStatus === 'fulfilled'))
  }, [dispatch])
  useEffect(() => {
    void load()
    // The small check-in asks for what is still open.
    return () => void dispatch(ListUnansweredQuestions())
  }, [dispatch, load])
  return { isLoaded, load: () => void load() }
}

function Questions() {
  const navigate = useNavigation()
  const all = useAppSelector(({ journal }) => journal.questions)
  const questions = useMemo(() => checkInPages(all), [all])
  const checkIn = useCheckIn(questions, (submitted) => {
    if (submitted) void navigate.push(StreakCompletionCheckRoute, { delayAnimation: false })
  })
  const { index, isDone, isBusy } = checkIn
  if (isDone || questions.length === 0)
    return (
      <div className={styles.middle}>
        {isDone && isBusy && <HXLoadingIndicator />}
        {isDone && !isBusy && <JournalQuestionsCarouselCompleted />}
        {!isDone && <HXEmptyState message="There are no questions today" />}
      </div>
    )
  return (
    <>
      <QuestionPages
        questions={questions}
        index={index}
        draw={(question, place) => <Question question={question} isFirst={place === 0} checkIn={checkIn} />}
      />
      <footer className={styles.footer}>
        <QuestionsNavigator questions={questions} checkIn={checkIn} isLarge />
      </footer>
    </>
  )
}

interface QuestionProps {
  question: JournalQuestion
  isFirst: boolean
  checkIn: CheckIn
}

function Question({ question, isFirst, checkIn: { isBusy, pick } }: QuestionProps) {
  const name = useAppSelector((state) => selectCurrentUser(state)?.firstName)
  return (
    <div className={styles.question}>
      <h1 className={styles.headline}>
        {isFirst && `Hey ${name},\n`}
        {question.question}
      </h1>
      {question.choices.map((choice) => (
        <JournalQuestionChoice
          key={choice.questionId ?? choice.value}
          question={question}
          choice={choice}
          look="tile"
          isEnabled={!isBusy}
          onTap={() => pick(question, choice)}
        />
      ))}
      {question.id === mergedWinId && <p className={styles.hint}>You can select more than one</p>}
    </div>
  )
}

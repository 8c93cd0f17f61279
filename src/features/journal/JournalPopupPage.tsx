import { useMemo } from 'react'
import { IconButton } from '../../design/buttons/IconButton'
import { CloseIcon } from '../../design/icons'
import { HXEmptyState } from '../../design/views/HXEmptyState'
import { HXLoadingIndicator } from '../../design/views/HXLoadingIndicator'
import { HXLoadingState } from '../../design/views/HXLoadingState'
import { useToday } from '../../lib/useNow'
import { useNavigation, usePage, usePageTitle } from '../../navigation'
import { useAppSelector, usePending } from '../../store/hooks'
import { useLoaded } from '../../store/useLoaded'
import { selectCurrentUser } from '../auth/authSelectors'
import { useFormTeam } from '../outbox/useFormTeam'
import { StreakCompletionCheckRoute } from '../streaks/streaksRoutes'
import { JournalQuestionChoice } from './components/JournalQuestionChoice'
import { JournalQuestionsCarouselCompleted } from './components/JournalQuestionsCarouselCompleted'
import { QuestionPages } from './components/QuestionPages'
import { QuestionsNavigator } from './components/QuestionsNavigator'
import styles from './JournalPopupPage.module.css'
import { checkInPages, type JournalQuestion, mergedWinId } from './journal'
import { JournalPopupRoute } from './journalRoutes'
import { ListJournalQuestions, ListRecentJournalResponses } from './journalsOperations'
import { type CheckIn, useCheckIn } from './useCheckIn'

/** The daily check-in: a question a page, and one press for each. */
export default function JournalPopupPage() {
  usePageTitle('Daily Check-In')
  const { close } = usePage(JournalPopupRoute)
  useFormTeam()
  const questions = useLoaded(ListJournalQuestions)
  const responses = useLoaded(ListRecentJournalResponses)
  const areResponsesKnown = useAppSelector(({ journal }) => journal.areResponsesListed)
  const hasQuestions = useAppSelector(({ journal }) => journal.questions.length > 0)
  const isLoading = usePending(ListJournalQuestions)
  const isLoaded = areResponsesKnown && (hasQuestions || !(isLoading || questions.failure))
  const today = useToday()
  return (
    <main className={styles.page}>
      <header className={styles.bar}>
        <IconButton aria-label="Close" onClick={() => close()}>
          <CloseIcon />
        </IconButton>
      </header>
      {isLoaded ? (
        <Questions key={today} />
      ) : (
        <div className={styles.middle}>
          <HXLoadingState
            failure={questions.failure ?? responses.failure}
            onRetry={() => {
              questions.reload()
              responses.reload()
            }}
          />
        </div>
      )}
    </main>
  )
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

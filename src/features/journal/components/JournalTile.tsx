import { useEffect, useEffectEvent, useState } from 'react'
import { IconButton } from '../../../design/buttons/IconButton'
import { CloseIcon } from '../../../design/icons'
import { toCalendarDate } from '../../../lib/dates'
import { useToday } from '../../../lib/useNow'
import { useAppDispatch, useAppSelector } from '../../../store/hooks'
import { ClearUnansweredJournalQuestions, HideJournalCarousel } from '../journalsOperations'
import { selectCards } from '../journalsSelectors'
import { useCheckIn } from '../useCheckIn'
import { JournalQuestionChoice } from './JournalQuestionChoice'
import { JournalQuestionsCarouselCompleted } from './JournalQuestionsCarouselCompleted'
import styles from './JournalTile.module.css'
import { QuestionPages } from './QuestionPages'
import { QuestionsNavigator } from './QuestionsNavigator'

/** The daily check-in as a small card, as long as something of it is open. Whoever shows it loads the questions. */
export function JournalTile() {
  const today = useToday()
  const isHidden = useAppSelector(({ journal }) => journal.hiddenOn === toCalendarDate(today))
  return isHidden ? null : <Tile key={today} />
}

/** The check-in of a day, which begins with its first question. */
function Tile() {
  const dispatch = useAppDispatch()
  const questions = useAppSelector(selectCards)
  const [isThanking, setThanking] = useState(false)
  const checkIn = useCheckIn(questions, () => setThanking(true))
  const end = useEffectEvent(() => {
    dispatch(ClearUnansweredJournalQuestions())
    setThanking(false)
    checkIn.restart()
  })

  useEffect(() => {
    if (!isThanking) return
    const wait = setTimeout(end, 1000)
    return () => clearTimeout(wait)
  }, [isThanking])

  if (questions.length === 0) return null
  if (checkIn.isDone) return <JournalQuestionsCarouselCompleted />
  return (
    <section className={styles.tile} aria-label="Daily Check-In">
      <QuestionPages
        questions={questions}
        index={checkIn.index}
        draw={(question) => (
          <div className={styles.card}>
            <header className={styles.header}>
              <span>Daily Check-In</span>
              <IconButton
                size="small"
                className={styles.close}
                aria-label="Hide the check-in"
                onClick={() => dispatch(HideJournalCarousel())}
              >
                <CloseIcon fontSize="small" />
              </IconButton>
            </header>
            <h2 className={styles.question}>{question.question}</h2>
            <div className={styles.choices}>
              {question.choices.map((choice) => (
                <JournalQuestionChoice
                  key={choice.questionId ?? choice.value}
                  question={question}
                  choice={choice}
                  look="button"
                  isEnabled={!checkIn.isBusy}
                  onTap={() => checkIn.pick(question, choice)}
                />
              ))}
            </div>
          </div>
        )}
      />
      <QuestionsNavigator questions={questions} checkIn={checkIn} />
    </section>
  )
}

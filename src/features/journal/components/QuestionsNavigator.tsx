import { HXButton } from '../../../design/buttons/HXButton'
import { IconButton } from '../../../design/buttons/IconButton'
import { BackIcon, ForwardIcon } from '../../../design/icons'
import { useAppSelector, usePending } from '../../../store/hooks'
import { type JournalQuestion, mergedWinId } from '../journal'
import { BatchCreateResponses } from '../journalsOperations'
import { selectPicked } from '../journalsSelectors'
import type { CheckIn } from '../useCheckIn'
import styles from './QuestionsNavigator.module.css'

interface QuestionsNavigatorProps {
  questions: readonly JournalQuestion[]
  checkIn: CheckIn
  isLarge?: boolean
}

/** Leads back and forth between the questions; the last one is submitted here. */
export function QuestionsNavigator({ questions, checkIn, isLarge }: QuestionsNavigatorProps) {
  const { index, turnTo, submit } = checkIn
  const isSubmitting = usePending(BatchCreateResponses)
  const others = questions.filter(({ id }) => id !== mergedWinId)
  const maySubmit = useAppSelector(
    (state) => others.length === 0 || others.some(({ id }) => selectPicked(state, id) !== undefined),
  )
  return (
    <div className={isLarge ? styles.large : styles.small}>
      {index > 0 ? (
        <IconButton className={styles.arrow} aria-label="Previous question" onClick={() => turnTo(index - 1)}>
          <BackIcon />
        </IconButton>
      ) : (
        <span />
      )}
      {questions[index]?.id === mergedWinId && maySubmit ? (
        <div className={styles.submit}>
          <HXButton
            type="secondary"
            label="Submit"
            height={isLarge ? 56 : 40}
            isLoading={isSubmitting}
            onPressed={submit}
          />
        </div>
      ) : (
        <span className={styles.dots} role="img" aria-label={`Question ${index + 1} of ${questions.length}`}>
          {questions.map(({ id }, place) => (
            <span key={id} className={place === index ? styles.activeDot : styles.dot} />
          ))}
        </span>
      )}
      {index < questions.length - 1 ? (
        <IconButton className={styles.arrow} aria-label="Next question" onClick={() => turnTo(index + 1)}>
          <ForwardIcon />
        </IconButton>
      ) : (
        <span />
      )}
    </div>
  )
}

import { useState } from 'react'
import { firstUpper } from '../../../lib/texts'
import { useAppSelector } from '../../../store/hooks'
import { type JournalQuestion, type QuestionChoice, questionOf } from '../journal'
import { selectPicked } from '../journalsSelectors'
import styles from './JournalQuestionChoice.module.css'

interface JournalQuestionChoiceProps {
  question: JournalQuestion
  choice: QuestionChoice
  /** A bar as wide as the page, or a small button in a row. */
  look: 'tile' | 'button'
  isEnabled: boolean
  onTap: () => void
}

/** A choice to pick. Its emoji jumps for joy, and takes no second press until it has landed. */
export function JournalQuestionChoice(props: JournalQuestionChoiceProps) {
  const { question, choice, look, isEnabled, onTap } = props
  const [isJumping, setJumping] = useState(false)
  const isPicked = useAppSelector(
    (state) => selectPicked(state, questionOf(question, choice)) === choice.value,
  )
  const press = () => {
    if (!isEnabled || isJumping) return
    setJumping(true)
    onTap()
  }
  return (
    <button type="button" className={styles[look]} aria-pressed={isPicked} onClick={press}>
      <span className={styles.emoji} aria-hidden="true">
        <span className={isJumping ? styles.jumping : undefined} onAnimationEnd={() => setJumping(false)}>
          {choice.emoji}
        </span>
      </span>
      <span className={styles.title}>{firstUpper(choice.title)}</span>
    </button>
  )
}

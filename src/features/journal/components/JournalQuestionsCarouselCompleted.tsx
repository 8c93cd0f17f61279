import { CheckCircleFilledIcon } from '../../../design/icons'
import { useAppSelector } from '../../../store/hooks'
import { selectCurrentUser } from '../../auth/authSelectors'
import styles from './JournalQuestionsCarouselCompleted.module.css'

/** Thanks for a check-in. */
export function JournalQuestionsCarouselCompleted() {
  const name = useAppSelector((state) => selectCurrentUser(state)?.firstName)
  return (
    <div className={styles.box} role="status">
      <CheckCircleFilledIcon className={styles.check} />
      <p className={styles.praise}>Great job, {name}!</p>
      <p className={styles.text}>Checking in on your key daily habits will help you achieve your goals 😀</p>
    </div>
  )
}

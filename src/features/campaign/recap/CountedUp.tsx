import { formatGrouped } from '../../../lib/numbers'
import { useCountUp } from '../components/useCountUp'
import styles from './recapTexts.module.css'

/** A large number that counts up when it comes into sight. */
export const CountedUp = ({ value }: { value: number }) => (
  <span className={styles.figure}>{formatGrouped(useCountUp(0, value, 900))}</span>
)

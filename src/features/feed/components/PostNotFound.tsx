import workoutNotSaved from '../../../design/pictures/workoutNotSaved.svg'
import styles from './PostNotFound.module.css'

/** Stands in for a post that isn't there any more. */
export const PostNotFound = () => (
  <div className={styles.box}>
    <img src={workoutNotSaved} alt="" />
    <p className={styles.text}>This post was not found. It may have been deleted.</p>
  </div>
)

import styles from './AIBorder.module.css'

/** A bright arc that travels around a button: its `backgroundPainter`. */
export const AIBorder = () => <div className={styles.border} />

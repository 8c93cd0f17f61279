import type { ReactNode } from 'react'
import styles from './NoticePage.module.css'

interface NoticePageProps {
  title: string
  text: string
  /** What can be done about it. */
  children: ReactNode
}

/** Fills the screen with one thing to know. */
export const NoticePage = ({ title, text, children }: NoticePageProps) => (
  <main className={styles.page}>
    <div className={styles.notice} role="alert">
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.text}>{text}</p>
    </div>
    <div className={styles.action}>{children}</div>
  </main>
)

import { type ReactNode, useEffect, useRef } from 'react'
import type { JournalQuestion } from '../journal'
import styles from './QuestionPages.module.css'

interface QuestionPagesProps {
  questions: readonly JournalQuestion[]
  index: number
  draw: (question: JournalQuestion, index: number) => ReactNode
}

/** The questions of a check-in side by side; only the one at `index` is in sight. */
export function QuestionPages({ questions, index, draw }: QuestionPagesProps) {
  const pages = useRef<HTMLDivElement>(null)
  const shown = useRef(index)

  // The pressed button is gone with its page: keyboard and screen reader go on at the new one.
  useEffect(() => {
    if (shown.current === index) return
    shown.current = index
    const page = pages.current?.children[index]
    if (page instanceof HTMLElement) page.focus({ preventScroll: true })
  }, [index])

  return (
    <div className={styles.window}>
      <div ref={pages} className={styles.pages} style={{ transform: `translateX(${-100 * index}%)` }}>
        {questions.map((question, place) => (
          <section
            key={question.id}
            className={styles.page}
            tabIndex={-1}
            inert={place !== index}
            aria-label={question.question}
          >
            {draw(question, place)}
          </section>
        ))}
      </div>
    </div>
  )
}
